"""Runs a script of this folder, which may then import the others: blender -b -P data/models/draw.py -- pip"""
import runpy
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent

sys.path.insert(0, str(HERE))
name = sys.argv.pop(sys.argv.index("--") + 1)  # what follows is the script's own
runpy.run_path(str(HERE / f"{name}.py"), run_name="__main__")
