#pragma once

#include <string>
#include <vector>

#include "engine/fields/Owned.h"
#include "engine/references/Ref.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class BattleChapter;
class BattleLevel;
class UnlockableItem;

/// A condition on the player's progress. Data files contain lists of them:
///
///     "requirements": [{"class": "ChapterRequirement", "chapter": "chapters/gear.json",
///                       "requirement": "Completed"}]
class IRequirement {
public:
    virtual ~IRequirement() = default;
    virtual bool IsMet() const = 0;
};

using Requirements = std::vector<Owned<IRequirement>>;

class GameProgression {
public:
    /// Whether all are met. Empty entries are ignored.
    static bool AreRequirementsMet(const Requirements& requirements);
};

class AndRequirement : public IRequirement {
public:
    Requirements requirements;
    bool IsMet() const override { return GameProgression::AreRequirementsMet(requirements); }

private:
    BOOST_DESCRIBE_CLASS(AndRequirement, (), (requirements), (), ())
};

/// Met if any of these is. Never met if the list is empty.
class OrRequirement : public IRequirement {
public:
    Requirements requirements;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(OrRequirement, (), (requirements), (), ())
};

/// The progress required in a chapter or level. Included means that it is part of the current game mode,
/// which the other two imply.
enum class Progress { Unlocked = 0, Completed = 1, Included = 2 };
BOOST_DESCRIBE_ENUM(Progress, Unlocked, Completed, Included)

class ChapterRequirement : public IRequirement {
public:
    Ref<BattleChapter> chapter;
    Progress requirement = Progress::Unlocked;
    bool negate = false;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(ChapterRequirement, (), (chapter, requirement, negate), (), ())
};

class LevelRequirement : public IRequirement {
public:
    Ref<BattleLevel> level;
    Progress requirement = Progress::Unlocked;
    bool negate = false;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(LevelRequirement, (), (level, requirement, negate), (), ())
};

/// Items that aren't part of the current game mode count as not collected.
class UnlockableItemRequirement : public IRequirement {
public:
    Ref<UnlockableItem> item;
    bool requireCollected = true;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(UnlockableItemRequirement, (), (item, requireCollected), (), ())
};

class BingoItemRequirement : public UnlockableItemRequirement {
    BOOST_DESCRIBE_CLASS(BingoItemRequirement, (UnlockableItemRequirement), (), (), ())
};

class DialogPlayedRequirement : public IRequirement {
public:
    DialogueReference dialogue;
    bool negate = false;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(DialogPlayedRequirement, (), (dialogue, negate), (), ())
};

class AdventureFlagRequirement : public IRequirement {
public:
    std::string flagName;
    bool negate = false;
    bool IsMet() const override;

private:
    BOOST_DESCRIBE_CLASS(AdventureFlagRequirement, (), (flagName, negate), (), ())
};

}  // namespace quib
