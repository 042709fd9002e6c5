#pragma once

#include "modes/ModeType.h"
#include "ui/popups/PopupInterface.h"

/// The possible drops with their chances: in the current zone, or for each difficulty of a boss or relic dungeon.
/// Its data is a map with "ModeType", and for a dungeon "DungeonGroup".
class PopupDropInfo : public PopupInterface {
public:
    PopupDropInfo();

    /// A single row, for use on other screens. The format is the key of the text for a chance.
    static engine::Node* addDropStrip(engine::Node* parent, int dropCode, std::string_view rateFormat, const ui::Place& place);

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void setStageDropInfo();
    void setDungeonDropInfo(ModeType mode, int group);
    void createBox(float height);
    void addSection(std::string_view title, int dropCode, std::string_view rateFormat);

    engine::ListView* list_ = nullptr;
};
