-- The start script. A screen calls the global function named after itself and its step, if there is one,
-- with a node and a text that arguments(text) turns into a table.

-- Loads all scripts again. The reload key calls this.
function Reload()
    package.loaded = {}
    require "main"
end
