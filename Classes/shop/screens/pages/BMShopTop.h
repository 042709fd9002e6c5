#pragma once

#include "ui/Screen.h"

#include <map>

/// The shop's pages, one of which is shown. Each is created when it is first needed.
class BMShopTop : public engine::Layout {
public:
    static BMShopTop* create() { return engine::make<BMShopTop>(); }
    bool init() override;

    void setData(int page);  ///< a Shop::ContentType; 0 is the summon boxes

private:
    void reloadPages();
    void setUI();
    engine::ScrollView* createPage(int page);

    int current_ = 0;
    std::map<int, engine::ScrollView*> pages_;
};
