// Packs the heavy files of the game's data into its packages: node pack.js DATA_FOLDER OUTPUT_FOLDER
// A bundle is a file behind 15 zeros. Each package gets a manifest with the sizes of its bundles.
const fs = require('fs');
const path = require('path');

const [data, output] = process.argv.slice(2);
const readJson = file => JSON.parse(fs.readFileSync(file, 'utf8'));
const beginnings = { ...readJson(path.join(data, 'packages.json')), DefaultPackage: [] };
const manifests = Object.fromEntries(Object.keys(beginnings).map(name => [name, {}]));
const bundles = path.join(output, 'bundles');

function write(file, content) {
    fs.mkdirSync(path.dirname(file), { recursive: true });
    fs.writeFileSync(file, content);
}

function pack(folder, file, location) {
    const holds = name => beginnings[name].some(beginning => location.startsWith(beginning));
    const name = Object.keys(beginnings).find(holds) ?? 'DefaultPackage';
    const bundle = Buffer.concat([Buffer.alloc(15), fs.readFileSync(path.join(folder, file))]);
    write(path.join(bundles, name, file + '.bundle'), bundle);
    manifests[name][file + '.bundle'] = bundle.length;
}

function packModels(folder) {
    for (const entry of fs.readdirSync(path.join(data, folder), { withFileTypes: true })) {
        const file = `${folder}/${entry.name}`;
        if (entry.isDirectory()) packModels(file);
        else if (file.endsWith('.glb')) pack(data, file, file);
    }
}

fs.rmSync(bundles, { recursive: true, force: true });
packModels('models');
// A page of sprites goes where its first sprite belongs.
const atlas = readJson(path.join(output, 'sprites.json'));
atlas.pages.forEach((page, i) => pack(output, page, Object.keys(atlas.sprites).find(name => atlas.sprites[name].page === i)));
for (const [name, sizes] of Object.entries(manifests)) write(path.join(bundles, name, 'manifest.json'), JSON.stringify(sizes));
