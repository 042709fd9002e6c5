#pragma once

#include "ui/popups/PopupInterface.h"

#include <set>

class ContainerEquipmentExtract;

/// Turns surplus equipment into stones: chosen by class and grade, with a preview of the yield. It doesn't ask for confirmation.
class PopupEquipmentExtract : public PopupInterface {
public:
    static PopupEquipmentExtract* open();
    PopupEquipmentExtract();

    void closeBack(bool close) override;

    int inventoryType = 0;         ///< the bag's tab to open when this closes; 0 for none
    Done extractCompleteCallback;  ///< after each extraction

protected:
    void createUI() override;
    void setData(const engine::Payload&) override { reloadUI(); }

private:
    void createSortingButtons();
    void createClassTabs();
    void createButtons();

    void reloadUI();
    void showSelection();
    void showYield();
    void toggleGrade(int grade);
    void toggleAllGrades();
    void extract();

    std::set<int> grades_{1, 2};
    ContainerEquipmentExtract* grid_ = nullptr;
    std::vector<CustomUI*> classTabs_;
    std::vector<CustomUI*> gradeButtons_;  ///< the last one is for all grades
    engine::Node* yieldRow_ = nullptr;
    engine::Text* count_ = nullptr;
    engine::Text* selectedCount_ = nullptr;
    CustomButton* selectAllButton_ = nullptr;
    CustomButton* extractButton_ = nullptr;
};
