#pragma once

#include "desktop/Folders.h"
#include "engine/graphics/Pictures.h"
#include "engine/storage/Files.h"
#include "tests/EngineTest.h"
#include "tests/TemporaryFolder.h"

/// The engine with the sample content and an empty writable folder, but without the game.
class ContentTest : public EngineTest {
public:
    ContentTest()
    {
        engine::Files::setAssetRoot(desktop::contentFolder());
        engine::Files::setWritablePath(folder_.path());
    }

    ~ContentTest() override
    {
        engine::Pictures::clear();
        engine::Files::setWritablePath("");
        engine::Files::setAssetRoot("");
    }

private:
    TemporaryFolder folder_;
};
