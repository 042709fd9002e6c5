#pragma once

#include "engine/core/Object.h"
#include "foundation/ObjectTypes.h"

#include <vector>

class CharObject;
class CommonObject;
class DamageEffectObject;
class DropResObject;
class DungeonObject;
class FieldObject;
class HitEffectObject;
class KorvoNullObject;

/// Everything on the battle field: a scene fills the pools, a fight takes objects from them, and characters look for their targets here.
class KorvoObjectController {
public:
    static KorvoObjectController* getInstance();

    // Called when a scene is set up and when it ends.
    void createObjects();  ///< all except the dungeon objects
    void createDungeonObjects();
    void clearObjects();  ///< forgets them all; their nodes are destroyed with the scene

    // The same for single pools.
    void createCharObjects();  ///< including the wisp
    void createCommonObjects();
    void createDamageObjects();
    void createHitEffectObjects();
    void createDropRestObjects();
    void clearCharObjects();  ///< including the wisp
    void clearWispObject();
    void clearCommonObjects();
    void clearDamageObjects();
    void clearHitEffectObjects();
    void clearDropResObjects();
    void clearDungeonObjects();

    // All objects of a kind return to the pool.
    void resetCharObjects();
    void resetCommonObjects();
    void resetDamageObjects();
    void resetHitEffectObjects();
    void resetDropResObject();
    void resetDungeonObjects();

    // One object; null if there is none.
    FieldObject* findObject(PObjectType type, FindType find = FindType::Free, IdentityType side = IdentityType::None,
                            const FieldObject* reference = nullptr, int id = 0);
    CharObject* findCharObject(FindType find, IdentityType side, const FieldObject* reference = nullptr,
                               int id = 0);          ///< an id takes precedence over the rule
    CharObject* findCharObject();                    ///< a free one; if all are taken, the pool grows
    DungeonObject* findDungeonObject();              ///< the same
    DungeonObject* findRandomDungeonTarget() const;  ///< any free one
    CommonObject* findCommonObject(int kind) const;
    DamageEffectObject* findDamageObject() const;
    HitEffectObject* findHitEffectObject() const;
    DropResObject* findDropResObject() const;
    CharObject* findWispObject() const { return wisp_; }
    static KorvoNullObject* getNullObject();  ///< a new one each time

    // Lists, in the order in which the pool was filled.
    std::vector<FieldObject*> findObjects(PObjectType type, FindType find, IdentityType side = IdentityType::None,
                                          HVType line = HVType::None);
    std::vector<CharObject*> findCharObjects(FindType find, IdentityType side, HVType line = HVType::None) const;
    std::vector<DungeonObject*> findDungeonObjects() const;

    // Characters of one side.
    std::vector<CharObject*> findCharSpawn(IdentityType side) const;  ///< on the field and alive
    std::vector<CharObject*> findCharDeath(IdentityType side) const;
    std::vector<CharObject*> findCharBattle(IdentityType side) const;  ///< alive or dead
    std::vector<CharObject*> findCharAll(IdentityType side) const;
    std::vector<CharObject*> findCharHV(IdentityType side, HVType line) const;          ///< if the line is empty, the next one that isn't
    std::vector<CharObject*> findTargetLineObjects(const CharObject* character) const;  ///< its own row
    CharObject* findCharNearest(IdentityType side, const FieldObject* reference) const;
    CharObject* findCharRandom(IdentityType side) const;
    CharObject* findCharHPMin(IdentityType side) const;  ///< the one with the most health
    CharObject* findCharID(IdentityType side, int id) const;
    CharObject* findTargetMinPosition(IdentityType side) const;  ///< in the first occupied place of the formation
    int getCharSpawnCount(IdentityType side) const;

    /// The characters in battle that a bonus applies to: selector 5 selects by hero id, 7 to 9 by element, any other selects everybody.
    std::vector<CharObject*> findCharObjects(FindType find, IdentityType side, int selector, int value) const;
    /// The same, with selectors 27 to 29 for classes instead of the elements.
    std::vector<CharObject*> findCharObjectsByClassType(FindType find, IdentityType side, int selector, int value) const;

private:
    KorvoObjectController() = default;
    CharObject* createCharObject();
    DungeonObject* createDungeonObject();

    engine::Hold<CharObject> wisp_;
    std::vector<engine::Hold<CharObject>> characters_;
    std::vector<engine::Hold<CommonObject>> commons_;
    std::vector<engine::Hold<DamageEffectObject>> damages_;
    std::vector<engine::Hold<HitEffectObject>> hitEffects_;
    std::vector<engine::Hold<DropResObject>> drops_;
    std::vector<engine::Hold<DungeonObject>> dungeons_;
};
