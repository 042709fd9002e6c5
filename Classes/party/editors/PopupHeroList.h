#pragma once

#include "ui/popups/PopupInterface.h"

class BMHeroDelegate;
class BMHeroList;

/// The hero picker, over the lower half of the party screen. A touch outside closes it, but still reaches what is below.
class PopupHeroList : public PopupInterface {
public:
    PopupHeroList();

    static PopupHeroList* find();  ///< null unless it is open
    static void close();
    static void tell(std::string_view message,
                     ui::Sound sound = ui::Sound::Refusal);  ///< in a toast that doesn't cover the open picker's heroes
    /// Opens it, or switches the open one to another place and editor. The map holds "PositionId" and "HeroFormationType".
    static PopupHeroList* open(const engine::ValueMap& place, BMHeroDelegate* editor);

    void setHeroDelegate(BMHeroDelegate* editor);
    void changeHeroSlot(int oldHeroId, int newHeroId);

protected:
    void createUI() override;
    void setData(const engine::Payload& place) override;

private:
    BMHeroList* list_ = nullptr;
    engine::Text* rule_ = nullptr;  ///< which heroes may stand in that place
};
