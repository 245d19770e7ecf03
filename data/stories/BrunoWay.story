Left Mechanic
ShowSkipButton
Singer: What is that rattle? It's almost in tune.
Mechanic: A loose bolt.
Singer happy: Leave it, darling! Every band needs a triangle.
