#pragma once

/// Marks a body that a later feature fills: it gives its empty result until then.
#define PENDING(what) ((void)0)
