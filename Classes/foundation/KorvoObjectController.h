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

/// Everybody on the battle field: a scene fills the pools, a fight takes from them, and characters find their targets here.
class KorvoObjectController {
public:
    static KorvoObjectController* getInstance();

    // A scene's set-up, and its end.
    void createObjects();  ///< all but the dungeon objects
    void createDungeonObjects();
    void clearObjects();  ///< forgets them all; their nodes go with the scene

    // The same for single pools.
    void createCharObjects();  ///< with the wisp
    void createCommonObjects();
    void createDamageObjects();
    void createHitEffectObjects();
    void createDropRestObjects();
    void clearCharObjects();  ///< with the wisp
    void clearWispObject();
    void clearCommonObjects();
    void clearDamageObjects();
    void clearHitEffectObjects();
    void clearDropResObjects();
    void clearDungeonObjects();

    // Everybody of a kind goes back to the pool.
    void resetCharObjects();
    void resetCommonObjects();
    void resetDamageObjects();
    void resetHitEffectObjects();
    void resetDropResObject();
    void resetDungeonObjects();

    // One object; null when there is none.
    FieldObject* findObject(PObjectType type, FindType find = FindType::Free, IdentityType side = IdentityType::None,
                            const FieldObject* reference = nullptr, int id = 0);
    CharObject* findCharObject(FindType find, IdentityType side, const FieldObject* reference = nullptr,
                               int id = 0);          ///< an id goes before the rule
    CharObject* findCharObject();                    ///< a free one; the pool grows when all are taken
    DungeonObject* findDungeonObject();              ///< likewise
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
    std::vector<CharObject*> findCharHV(IdentityType side, HVType line) const;  ///< when the line is empty, the next one that is not
    std::vector<CharObject*> findTargetLineObjects(const CharObject* character) const;  ///< its own row
    CharObject* findCharNearest(IdentityType side, const FieldObject* reference) const;
    CharObject* findCharRandom(IdentityType side) const;
    CharObject* findCharHPMin(IdentityType side) const;  ///< the one with the most health
    CharObject* findCharID(IdentityType side, int id) const;
    CharObject* findTargetMinPosition(IdentityType side) const;  ///< the first place of the formation that is taken
    int getCharSpawnCount(IdentityType side) const;

    /// Those in battle whom a bonus means: selector 5 by hero id, 7 to 9 by element, else everybody.
    std::vector<CharObject*> findCharObjects(FindType find, IdentityType side, int selector, int value) const;
    /// The same with selector 27 to 29 by class, in place of the elements.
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
