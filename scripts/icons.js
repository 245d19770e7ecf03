// Writes the icons that a list names as drawings like our own: node icons.js LIST ICON_PACKAGE FOLDER
const fs = require('fs'), path = require('path');
const [list, pack, folder] = process.argv.slice(2);
const icons = JSON.parse(fs.readFileSync(pack, 'utf8')).icons;

fs.rmSync(folder, {recursive: true, force: true});
for (const line of fs.readFileSync(list, 'utf8').split('\n')) {
    const [name, icon, size = 96] = line.trim().split(/\s+/);
    if (!name || name.startsWith('#')) continue;
    if (!icons[icon]) throw `${list}: no icon is called ${icon}`;
    const file = path.join(folder, name + '.svg');
    fs.mkdirSync(path.dirname(file), {recursive: true});
    fs.writeFileSync(file, `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" ` +
        `viewBox="-1 -1 34 34" width="${size}" height="${size}"><g filter="url(#icon-edge)">${icons[icon].body}</g></svg>\n`);
}
