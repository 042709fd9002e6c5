/*
 * Reads the help pages from a JSON file into a map keyed by content id and hands the requested one
 * to a popup. Every showTips() call rebuilds that map first, so a Page pointer from getCfgById()
 * must not be kept across a call.
 */
#include "tutorial/guide/UserTipsController.h"

#include "engine/storage/Files.h"
#include "tutorial/guide/GuideFiles.h"
#include "tutorial/guide/PopupUserTips.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

void UserTipsController::loadCfgFromJsonFile()
{
    pages_.clear();
    const json::Document file = json::parse(Files::readText("data/user_tips.json"));
    for (const auto& entry : json::items(file)) {
        Page page;
        for (const auto& rect : json::items(json::member(entry, "Rects"))) page.cutOuts.push_back(guide::rectOf(rect));
        for (const auto& bar : json::items(json::member(entry, "TipsTexts"))) {
            const auto words = json::items(bar);
            // A bar needs a number and then a string, as in [120, "text"]; one with fewer elements
            // or without a string is dropped silently.
            if (words.size() > 1 && words[1].IsString()) page.bars.push_back({guide::numberAt(bar, 0), words[1].GetString()});
        }
        // If two entries share a ContentId, the later one replaces the earlier.
        pages_[json::getInt(entry, "ContentId")] = std::move(page);
    }
}

const UserTipsController::Page* UserTipsController::getCfgById(int contentId) const
{
    const auto entry = pages_.find(contentId);
    return entry == pages_.end() ? nullptr : &entry->second;
}

void UserTipsController::showTips(int contentId)
{
    loadCfgFromJsonFile();
    const Page* page = getCfgById(contentId);
    if (!page) return;

    if (PopupInterface* popup = PopupCreator::findOrCreate("PopupUserTips", UIOrder::Tutorial))
        dynamic_cast<PopupUserTips&>(*popup).showPage(contentId, *page);
}
