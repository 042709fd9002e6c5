#pragma once

#include "engine/core/Geometry.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>
#include <vector>

/// The help pages of the "?" buttons.
class UserTipsController : public Singleton<UserTipsController> {
public:
    struct Page {
        struct Bar {
            float y;
            std::string text;
        };

        std::vector<engine::Rect> cutOuts;
        std::vector<Bar> bars;
    };

    void showTips(int contentId);  ///< reads the file again; does nothing for a content without a page

    void loadCfgFromJsonFile();
    const Page* getCfgById(int contentId) const;

private:
    std::map<int, Page> pages_;
};
