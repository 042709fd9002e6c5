// Only needed to build the precompiled header of the tests.
