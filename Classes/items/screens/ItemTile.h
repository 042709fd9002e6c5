#pragma once

#include "items/data/ItemData.h"
#include "ui/widgets/CustomUI.h"

class GradeStars;

/// The base of the square tiles that show an item: its picture in a frame, with marks that are created on first use.
/// The picture is scaled to fit inside the frame. A mask would cost extra draw calls for every tile of a grid.
class ItemTile : public CustomUI {
public:
    using Item = DB::Struct::Item::UserData;

    static std::string frameOfGrade(int grade);

    void setItemPicture(std::string_view picture, Custom::Source source = Custom::Source::File);
    void setELTypeVisible(bool visible);
    void setItemLinkedHeroVisible(bool visible);

protected:
    void showEquipment(const Item& piece);  ///< framed by its grade, with stars, class and level
    void showStars(int grade, float scale, float y);
    void showBadge(int element, int heroClass);
    void showWearer(int heroId, std::string_view scriptHook);  ///< 0 means nobody
    void showGradeUpSign(bool shown);
    void showCount(std::string_view count, int fontSize);  ///< at the bottom
    void hideMarks();

private:
    GradeStars* stars_ = nullptr;
    engine::Node* badge_ = nullptr;
    engine::Node* wearer_ = nullptr;
    engine::Node* gradeUpSign_ = nullptr;
};
