#pragma once

class BMOptionSlotBase;

enum class OptionSlotCategory : int { Language = 1, Cartoon, Help, AuthDelete, Coupon, Youtube, Cafe, Banner, Setting, GiftCode };

class BMOptionSlotFactory {
public:
    static BMOptionSlotBase* create(OptionSlotCategory category);  ///< null for a number without a slot
};
