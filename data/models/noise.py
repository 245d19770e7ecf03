"""Draws data/materials/wear.png, the patterns of rust and dirt: patches, spots and streaks. It tiles."""
import struct
import zlib
from pathlib import Path

import numpy as np


def save_png(path, pixels):
    """Pixels are rows of red, green, blue from 0 to 1."""
    rows = np.round(np.clip(pixels, 0, 1) * 255).astype("u1")
    height, width, _ = rows.shape
    data = b"".join(b"\0" + row.tobytes() for row in rows)
    chunk = lambda kind, body: struct.pack(">I", len(body)) + kind + body + struct.pack(">I", zlib.crc32(kind + body))
    Path(path).write_bytes(
        b"\x89PNG\r\n\x1a\n"
        + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 2, 0, 0, 0))
        + chunk(b"IDAT", zlib.compress(data, 9))
        + chunk(b"IEND", b"")
    )


def noise(size, cells, chance, stretch=1):
    """Smooth random heights that repeat; `stretch` draws them out downwards."""
    grid = chance.random((max(cells // stretch, 1), cells))
    y, x = np.mgrid[0:size, 0:size] / size
    x, y = x * grid.shape[1], y * grid.shape[0]
    ix, iy = x.astype(int), y.astype(int)
    fx, fy = (t * t * (3 - 2 * t) for t in (x - ix, y - iy))
    at = lambda dx, dy: grid[(iy + dy) % grid.shape[0], (ix + dx) % grid.shape[1]]
    return (at(0, 0) * (1 - fx) + at(1, 0) * fx) * (1 - fy) + (at(0, 1) * (1 - fx) + at(1, 1) * fx) * fy


def layers(size, cells, chance, count, keep=0.5, stretch=1):
    total = sum(noise(size, cells * 2**i, chance, stretch) * keep**i for i in range(count))
    order = total.reshape(-1).argsort().argsort()  # every height equally often
    return order.reshape(size, size) / (size * size)


if __name__ == "__main__":
    chance = np.random.default_rng(7)
    patches, spots, streaks = (
        layers(256, 4, chance, 5),
        layers(256, 12, chance, 4, 0.7),
        layers(256, 16, chance, 3, 0.6, 4),
    )
    save_png(Path(__file__).resolve().parent.parent / "materials/wear.png", np.stack([patches, spots, streaks], 2))
