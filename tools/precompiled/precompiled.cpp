// Only needed to build the precompiled header.
