#include "shop/screens/pages/BMShopTop.h"

#include "app/TimeManager.h"
#include "engine/ui/ScrollView.h"
#include "menu/BottomMenuController.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/pages/SlotShopProductionBase.h"
#include "ui/widgets/Countdown.h"

using namespace engine;

namespace {

constexpr Size kFrame{670, 730};
constexpr Size kInnerFrame{652, 711};
constexpr Size kPage{652, 696};
constexpr float kMargin = 4, kBlockGap = 10, kBoxGap = 0;
constexpr float kTitleMiddle = 40;  // above its block
constexpr int kContentIdsPerPage = 1000;

/// Stacks the blocks with the last one at the top.
void stack(ScrollView* view, const std::vector<SlotShopProductionBase*>& blocks, float gap)
{
    float height = 2 * kMargin - gap;
    for (const auto* block : blocks) height += block->getLayoutContentSize().height + gap;
    view->setInnerSize({kPage.width, height});

    float y = std::max(kPage.height - height, 0.f) + kMargin;
    for (auto* block : blocks) {
        ui::place(block, ui::at({kPage.width / 2, y + block->getOffestBottomHeight()}, {0.5f, 0}));
        y += block->getLayoutContentSize().height + gap;
    }
}

/// Returns the block at the top; null for an empty page.
template <class Records>
SlotShopProductionBase* fill(ScrollView* view, const Records& records, float gap)
{
    std::vector<SlotShopProductionBase*> blocks;
    for (const auto* record : records) blocks.emplace_back(ui::add(view, SlotShopProductionBase::create()))->setProductionSlot(record);
    stack(view, blocks, gap);
    if (!blocks.empty()) return blocks.back();
    ui::addText(view, text("ui_0021_13"), {.size = 30, .at = ui::at({kPage.width / 2, kPage.height / 2})});
    return nullptr;
}

}  // namespace

bool BMShopTop::init()
{
    if (!Layout::init()) return false;
    setContentSize(kFrame);
    ui::addPicture(this, "res/dev/ui/menu/shop/img/img_gongyong_di_ui_04.png", {.size = kFrame, .border = 30});
    ui::addPicture(this, "res/dev/ui/menu/shop/img/img_gongyong_di_ui_05.png", {.size = kInnerFrame, .border = 30});
    ui::onNewDay(this, [this] { reloadPages(); });
    return true;
}

void BMShopTop::reloadPages()
{
    for (const auto& [page, view] : std::exchange(pages_, {})) view->remove();
    if (current_ != 0) setUI();
}

void BMShopTop::setData(int page)
{
    if (page == 0) page = Shop::ContentType::Box;
    if (std::exchange(current_, page) == page) return;
    BottomMenuController::getInstance()->setContentID(MainMenu::Shop + kContentIdsPerPage * page);
    setUI();
}

void BMShopTop::setUI()
{
    if (!pages_.contains(current_)) pages_[current_] = createPage(current_);
    for (const auto& [page, view] : pages_) view->setVisible(page == current_);
    pages_[current_]->jumpToTop();
}

ScrollView* BMShopTop::createPage(int page)
{
    auto* view = ui::addScroll(this, kPage, {.name = format("shop.scrollview.%d", page)});
    if (page == Shop::ContentType::Box) {
        fill(view, ShopAssistant::getBoxList(), kBoxGap);
        return view;
    }
    const auto products = ShopAssistant::getListByContentType(page);
    auto* top = fill(view, products, kBlockGap);
    const auto period = top ? ResetType(products.back()->ResetType) : ResetType::None;
    if (period == ResetType::None) return view;
    const Size block = top->getContentSize();
    ui::addCountdown(top, ui::at({block.width - 12, block.height + kTitleMiddle}, {1, 0.5f}),
                     [period] { return TimeManager::getInstance()->getAfterString(period); });
    return view;
}
