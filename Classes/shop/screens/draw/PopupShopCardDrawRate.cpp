#include "battle/characters/CharElementType.h"
#include "data/DataHelper.h"
#include "engine/ui/ListView.h"
#include "hero/model/HeroData.h"
#include "items/data/Items.h"
#include "shop/data/ShopDB.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using Rate = DB::ShopDB::Rate;

namespace {

constexpr int kGrades[] = {5, 4, 3};
constexpr Size kBox{580, 740}, kFrame{530, 470}, kRow{510, 70}, kTab{172, 60};

std::vector<Rate> ratesOf(int boxType)
{
    auto& shop = DB::table<DB::ShopDB>();
    std::vector<Rate*> rows;
    if (boxType == Shop::BoxType::PickUp) rows = shop.getPickupBoxRateList();
    if (boxType == Shop::BoxType::HighGrade) rows = shop.getTicketBoxRateList();
    if (boxType == Shop::BoxType::Item || boxType == Shop::BoxType::Hero) rows = shop.getNormalBoxRateList();

    std::vector<Rate> rates;
    for (const Rate* row : rows) rates.push_back(*row);
    std::ranges::sort(rates, {}, [](const Rate& rate) { return std::pair(-rate.Rate, rate.Hero->Sorting); });
    return rates;
}

/// Rates are thousandths of a percent, rounded half up.
std::string percentText(int rate, int decimals)
{
    return decimals == 1 ? format("%.1f%%", (rate + 50) / 100 / 10.0) : format("%.2f%%", (rate + 5) / 10 / 100.0);
}

/// The chance of each hero in a box, with a tab for each grade. Its data is the BoxData.
class PopupShopCardDrawRate : public PopupInterface {
public:
    PopupShopCardDrawRate() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_basic.plist"}, .dimming = 0.92f, .box = kBox}) {}

private:
    void createUI() override
    {
        reloadBasicPopupUI(text("ui_0133"));
        createCloseButton2();
        ui::addText(
            getBox(), text("ui_0133_01"),
            {.size = 24, .area = {520, 76}, .align = AlignX::Center, .alignY = AlignY::Center, .at = ui::at(UIPoint::TopCenter, {0, -82})});
        stonesNote_ = ui::addText(
            getBox(), "",
            {.size = 20, .area = {540, 0}, .align = AlignX::Center, .at = ui::at({getBox()->getContentSize().width / 2, -5}, {0.5f, 1})});
        auto* frame = ui::addPicture(getBox(), "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                     {.size = kFrame, .border = 13, .at = ui::at(UIPoint::BottomCenter, {0, 30})});
        list_ = ui::addList(frame, {kRow.width, kFrame.height - 20}, {.gap = 6, .name = "list"});
    }

    void setData(const Payload& data) override
    {
        const auto* box = data.as<const DB::ShopDB::Box>();
        if (!box) return;
        const auto show = [this, type = box->BoxType] {
            rates_ = ratesOf(type);
            for (const int grade : kGrades) createTab(grade);
            showGrade(shown_);
        };
        show();
        ui::onNewDay(this, show);  // another hero may be featured
    }

    void createTab(int grade)
    {
        if (Widget* old = tabs_[grade]) old->remove();
        int total = 0;
        for (const Rate& rate : rates_) total += rate.Hero->BasicGrade == grade ? rate.Rate : 0;
        const float x = kBox.width / 2 + float(kGrades[1] - grade) * (kTab.width + 4);
        auto* tab = ui::addBox(getBox(), kTab, {.at = ui::at({x, 536}), .name = format("tab_%d", grade)});
        ui::addPicture(tab, "res/dev/ui/menu/basic/img/img_btn_menu_tab_big_03.png", {.size = kTab});
        ui::addPicture(tab, "res/dev/ui/menu/basic/img/img_btn_menu_tab_big_01.png", {.size = kTab, .name = "chosen"});
        ui::addText(tab, toText(grade), {.size = 24, .at = ui::at(UIPoint::Left, {16, 0})});
        ui::addPicture(tab, "res/dev/ui/common/icon/img/icon_grade_star.png", {.scale = 0.85f, .at = ui::at(UIPoint::Left, {34, 0})});
        ui::addText(tab, percentText(total, 1), {.size = 24, .at = ui::at(UIPoint::Right, {-14, 0})});
        ui::onTap(tab, [this, grade] { showGrade(grade); });
        tabs_[grade] = tab;
    }

    void showGrade(int shown)
    {
        shown_ = shown;
        for (const auto& [grade, tab] : tabs_) {
            ui::Parts(tab).showPart("chosen", grade == shown);
            tab->setTouchEnabled(grade != shown);
        }
        list_->removeAll();
        for (const Rate& rate : rates_) {
            if (rate.Hero->BasicGrade != shown) continue;
            addRow(*rate.Hero, rate.Rate);
            stonesNote_->setString(text("ui_0133_03", rate.Hero->StoneQuantity));  // the same for all heroes of a grade
        }
        list_->jumpToTop();
    }

    void addRow(const DB::Struct::Hero::BasicData& hero, int rate)
    {
        auto* row = Layout::create();
        row->setContentSize(kRow);
        list_->addChild(row);
        ui::addPicture(row, "res/dev/ui/menu/basic/img/img_bg_menu_list_box_01.png", {.size = kRow, .border = 20});
        ui::add(row, CharElementType::create(), ui::at({42, 35}))->setElementType(hero.ELType, hero.HeroClass);
        ui::addPicture(row, Custom::resolvePicture(this, hero.Icon, Custom::Source::File), {.fit = {58, 58}, .at = ui::at({108, 35})});
        ui::addText(row, dbText(hero.HeroName),
                    {.size = 24, .area = {230, 50}, .alignY = AlignY::Center, .at = ui::at(UIPoint::Left, {152, 0})});
        ui::addText(row, percentText(rate, 2), {.size = 24, .at = ui::at(UIPoint::Right, {-22, 0})});
        ui::onTap(row, [id = hero.Id] { PopupCreator::createItemBasicInfoPopup(ItemCategory::Hero, id); }, {.inList = true});
    }

    std::vector<Rate> rates_;
    std::map<int, Widget*> tabs_;
    int shown_ = kGrades[0];
    Text* stonesNote_ = nullptr;
    ListView* list_ = nullptr;
};

const PopupClass<PopupShopCardDrawRate> popupClass("PopupShopCardDrawRate");

}  // namespace
