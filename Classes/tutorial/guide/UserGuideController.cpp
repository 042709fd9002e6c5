/*
 * Loads the guides from a JSON file and starts them in the guide popup. Each entry of the file is
 * one step, appended to the list of its content, so the file's order is the order of play.
 */
#include "tutorial/guide/UserGuideController.h"

#include "engine/storage/Files.h"
#include "tutorial/guide/GuideFiles.h"
#include "tutorial/guide/PopupUserGuide.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

void UserGuideController::loadCfgFromJsonFile()
{
    guides_.clear();
    const json::Document file = json::parse(Files::readText("data/user_guide.json"));
    for (const auto& step : json::items(file)) {
        guides_[json::getInt(step, "ContentId")].push_back(
            {json::getInt(step, "Type"), guide::rectOf(json::member(step, "Rect")), json::getText(step, "TipsText")});
    }
}

const UserGuideController::Steps* UserGuideController::getCfgById(int contentId) const
{
    const auto entry = guides_.find(contentId);
    return entry == guides_.end() ? nullptr : &entry->second;
}

void UserGuideController::guide(int contentId, TutorialManager::Done done)
{
    const Steps* steps = getCfgById(contentId);
    if (!steps) return done(TutorialManager::kNotShown);

    PopupInterface* popup = PopupCreator::findOrCreate("PopupUserGuide", UIOrder::Tutorial, UITag::Plain);
    if (!popup) return done(TutorialManager::kNotShown);
    // The popup gets its own copy of the steps, so loading the file again doesn't disturb a
    // running guide. If the popup was already open, start() replaces its guide.
    dynamic_cast<PopupUserGuide&>(*popup).start(contentId, *steps, std::move(done));
}
