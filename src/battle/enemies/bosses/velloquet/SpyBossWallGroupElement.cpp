/*
 * Keeps one wall on this element's own cell and swaps it whenever the boss announces a new maze.
 * The first wall comes when the element is put on a cell. From LevelStart to LevelEnd it listens
 * to OnRecreateMaze, and each announcement runs ChangeWall, which removes the old wall before it
 * looks for room for the next.
 */
#include "battle/enemies/bosses/velloquet/SpyBossWallGroupElement.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(SpyBossWallGroupElement)

void SpyBossWallGroupElement::Remove(CellElement& wall, CellElement& remover) {
    constexpr int deadly = 9999;
    // A wall with hitpoints dies through ReceiveAttack like any other victim. One without them
    // can't be killed, so it is taken off its cell and destroyed here.
    if (wall.Hitpoints()) {
        wall.ReceiveAttack(
            {.damage = deadly, .damageType = DamageType::Boss, .origin = &remover, .attacker = &remover});
    } else {
        if (wall.MainCell()) wall.MainCell()->RemoveElement(wall);
        DestroyWithWarning(wall.Owner());
    }
}

void SpyBossWallGroupElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(Battle().OnPhaseChanged, &SpyBossWallGroupElement::PhaseChanged);
    ChangeWall();
}

void SpyBossWallGroupElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) {
        boss = dynamic_cast<SpyBossElement*>(BossElement::Main());
        if (boss)
            boss->OnRecreateMaze.Subscribe(this, &SpyBossWallGroupElement::ChangeWall);
        else
            LogWarning("SpyBossWallGroupElement: SpyBossElement not found in level");
    } else if (to == Phase::LevelEnd && boss) {
        // Emptied before unsubscribing, so a second LevelEnd does nothing.
        std::exchange(boss, {})->OnRecreateMaze.Unsubscribe(this, &SpyBossWallGroupElement::ChangeWall);
    }
}

/// None comes if somebody stands there, where heroes have broken the last one.
void SpyBossWallGroupElement::ChangeWall() {
    if (!MainCell()) return;
    if (const Ref<CellElement> old = std::exchange(currentWall, {})) Remove(*old, *this);
    CellElement* original = ToCellElement(wallElements.Get());
    // If the cell is taken, currentWall stays empty until the next maze tries again.
    if (!original || !original->CanTraverseCell(*MainCell())) return;
    currentWall = &CurrentGrid()->InstantiateElement(*original, MainCell()->coords, wallElements.Get());
    MainCell()->AddElement(*currentWall);
    currentWall->WasSpawnedBy(*this);
}

}  // namespace quib
