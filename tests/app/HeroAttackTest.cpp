/*
 * Sets up small battlefields from rows of letters, lets the heroes strike and compares what is
 * left with an expected text. Play builds the level and remembers in known which letter stands for
 * which element. ChooseAndMarkAttacks plans the blows, Strike runs the heroes' part of the turn,
 * and RunToDecision runs on until the player may plan again. Outcome turns the known elements back
 * into rows plus wounds, so a fight can be written as one line of the table below. The single
 * tests at the end look at what a text can't show, such as size, visibility and signs.
 */
#include <algorithm>
#include <glm/geometric.hpp>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/hud/markers/UIElementTarget.h"
#include "battle/hud/markers/UIInTheWay.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {
namespace {

using Rows = std::vector<std::string>;

/// What the heroes of the campaign do to whoever stands before them.
class HeroAttackTest : public EngineTest {
protected:
    /// Q is Quib, Z the guest. Both face right.
    void Play(const std::string& guest, const Rows& field) {
        // May be called several times in one test. Each call adds a new level and appends to
        // known, so whoever reads known after a second call has to clear it first or search from
        // the back.
        world.assets.SetFolder("content");
        Object& object = Object::Create("Level");
        auto& blueprint = object.Add<GridBlueprint>([&](GridBlueprint& blueprint) {
            blueprint.field = field;
            for (const auto& [letter, element] : {std::pair<std::string, std::string>{"Q", "quib"},
                                                  {"Z", guest},
                                                  {"k", "skitter"},
                                                  {"m", "chomper"},
                                                  {"b", "big-chomper"},
                                                  {"l", "slinger"},
                                                  {"c", "crate"},
                                                  {"#", "wall"},
                                                  {"g", "goo"},
                                                  {"s", "spawner"}})
                blueprint.legend[letter] = {
                    .elements = {Assets::Get<Object>("elements/" + element + ".json")},
                    .elementDirection = {1, 0}};
        });
        // Three cells wide, as the first boss.
        blueprint.legend["B"] = {
            .elements = {Assets::Get<Object>("elements/big-chomper.json")},
            .components = {R"([{"class": "EnemyElement", "enemyProfile": null, "weight": "Massive",
                                "multiCell": [[0, 1], [0, 2]]},
                               {"class": "HitpointsModule", "hitpoints": 200, "maxHitpoints": 200}])",
                           "boss"}};
        grid = &object.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
        // Bare objects will do as marks, since Targets reads only the tags.
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        grid->markTemplates.assistMark = &Object::Create("Mark");
        object.Add<BattleCommander>();
        battle.StartLevel(*grid);
        RunFrames(2);
        for (const Ref<CellElement>& element : battle.AllElements()) {
            if (element->CurrentGrid() != grid) continue;  // left over from an earlier field
            // Looks up the letter by the place where the element stands now, so this has to happen
            // before anybody is moved.
            const char letter = blueprint.LetterAt(element->MainCell()->coords);
            if (letter != '.' && !element->Is(ElementKind::PlayerGhost)) known.push_back({letter, element});
        }
    }
    /// Somebody whom the heroes' plans promise to strike, with his place and hitpoints before.
    struct Target {
        Ref<CellElement> element;
        glm::ivec2 place;
        int hitpoints;

        // Destroyed, off the field, moved or wounded all count. A crate pushed from (1, 0) to (4,
        // 0) is struck even if it has lost nothing, and an element without hitpoints can only be
        // struck by moving or vanishing.
        bool IsStruck() const {
            return !element || !element->MainCell() || element->MainCell()->coords != place ||
                   (element->Hitpoints() && element->Hitpoints()->Hitpoints() < hitpoints);
        }
    };
    // Belongs between ChooseAndMarkAttacks and Strike: before there are no new marks, and
    // afterwards an element may have lost the cell that is read here without a check. Marked
    // heroes are left out.
    std::vector<Target> Targets() const {
        std::vector<Target> targets;
        for (const auto& [letter, element] : known) {
            const bool isMarked = std::ranges::any_of(
                element->MainCell()->Marks(), [](const auto& mark) { return mark->tag == MarkTag::Attack; });
            if (isMarked && !element->Is(ElementKind::Player))
                targets.push_back({element, element->MainCell()->coords,
                                   element->Hitpoints() ? element->Hitpoints()->Hitpoints() : 0});
        }
        return targets;
    }
    // Stops as soon as the heroes' phase is over, before the monsters have had their turn.
    void Strike() {
        battle.EndPlayerMovement();
        for (int i = 0; i < 1000 && battle.CurrentPhase() == Phase::PlayerResolution; ++i)
            RunFrames(1);
    }
    void RunToDecision() {
        for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
            RunFrames(1);
    }
    /// The field as it is now, followed by the hitpoints lost: "Q..m m10".
    std::string Outcome() const {
        Rows rows(grid->Size().y, std::string(grid->Size().x, '.'));
        std::string wounds;
        for (const auto& [letter, element] : known) {
            // Whoever is gone leaves a dot in the rows and is named behind them instead.
            if (!element || !element->MainCell()) {
                wounds += std::string(" ") + letter + " gone";
                continue;
            }
            const glm::ivec2 place = element->MainCell()->coords;
            // The grid counts y upwards, but the text begins with the top row. With three rows, y
            // = 0 lands in rows[2].
            rows[rows.size() - 1 - place.y][place.x] = letter;
            HitpointsModule* hitpoints = element->Hitpoints();
            // Measured from the maximum, not from the last turn, so losses add up over several
            // strikes.
            const int lost = hitpoints ? hitpoints->MaxHitpoints() - hitpoints->Hitpoints() : 0;
            if (lost > 0) wounds += std::string(" ") + letter + std::to_string(lost);
        }
        std::string text;
        for (const std::string& row : rows)
            text += (text.empty() ? "" : "/") + row;
        return text + wounds;
    }

    Battleground& battle = Make<Battleground>("Battle");
    Ref<Grid> grid;
    // In the order of the battle's list, which is also the order of the wounds in Outcome.
    std::vector<std::pair<char, Ref<CellElement>>> known;
};

// One fight: the guest's element name, the field before it, the Outcome expected after it, and
// whether Quib's stars are charged first.
struct Attack {
    std::string guest;
    Rows before;
    std::string after;
    bool isCharged = false;

    // GoogleTest finds this by argument lookup and prints the fight in its messages instead of raw
    // bytes.
    friend void PrintTo(const Attack& attack, std::ostream* out) {
        *out << attack.guest;
        for (const std::string& row : attack.before)
            *out << " " << row;
    }
};

class EachHeroAttackTest : public HeroAttackTest, public testing::WithParamInterface<Attack> {};

TEST_P(EachHeroAttackTest, HasTheExpectedOutcome) {
    const auto& [guest, before, after, isCharged] = GetParam();
    Play(guest, before);
    // Has to come before the attacks are chosen, so that the plan can take the charge into
    // account.
    if (isCharged) battle.QuibPlayer()->GetBuff<SpecialAttackBuff>()->SetCharge(4);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    // Taken after planning but before the blow, so that any difference from the expected outcome
    // comes from the strike itself.
    const std::string planned = Outcome();
    const std::vector<Target> targets = Targets();
    Strike();
    EXPECT_EQ(Outcome(), after);
    // Marks and effects must agree in both directions. For "Z#m..." the wall stops the blow and
    // the field stays as planned, so no marked element may turn out to be struck. If the field
    // does change, at least one marked element must have been.
    EXPECT_EQ(std::ranges::any_of(targets, &Target::IsStruck), after != planned) << "they were marked";
}

// How to read a line: in "Qc..k." the crate slides from column 1 to column 4, where the skitter
// stood, which gives "Q...c." and "k gone". A number is the hitpoints lost, so m10 is a chomper
// with 10 fewer. Rows are joined by slashes, and the wounds follow the last one.
const Attack attacks[] = {
    // Attacking alone. Quib strikes the next cell, and pushes crates.
    {"zendri", {"Qmk...", "......", "Z....."}, "Qmk.../....../Z..... m10"},
    {"zendri", {"Qc..k.", "......", "Z....."}, "Q...c./....../Z..... k gone"},
    {"zendri", {"Q.....", "......", "Z.mk.."}, "Q...../....../Z.mk.. m10"},
    {"zendri", {"Q.....", "......", "Z#m..."}, "Q...../....../Z#m..."},
    {"tessik", {"Q......", ".......", "Z..k..."}, "Q....../......./Z.....k"},
    {"tessik", {"Q......", ".......", "Zmb...."}, "Q....../......./Zm.b... m10 b10"},
    {"tessik", {"Q......", ".......", "Zms...."}, "Q....../......./Zms.... m10 s20"},
    {"pellin", {"Q......", ".......", "Z..m..."}, "Q....../......./..Z...m m10"},
    {"pellin", {"Q......", ".......", "Z.c...."}, "Q....../......./.Z....c c10"},
    {"pellin", {"Q......", ".......", "Z..k..."}, "Q....../......./...Z... k gone"},
    {"princess", {"Q.....", "......", "Zgmgk."}, "Q...../....../Z.m.k. g gone m10 g gone"},
    {"sorvik", {"Q.....", "......", "Zmkm#m"}, "Q...../....../Zm.m#m m10 k gone m10"},
    {"slime", {"Q......", ".......", "Zm gm#m"}, "Q....../......./Zm..m#m m10 g gone m10"},
    {"orrin", {"Q.....", "..m...", "Zmm...", ".m...."}, "Q...../..m.../Zmm.../.m.... m10 m10 m10"},
    {"yvrett", {"Q.....", ".mm...", "Zmmm.."}, "Q...../.mm.../Zmmm.. m10 m10 m10 m10"},
    {"tessik", {"Z.Qm...", "......."}, "Z.Q..m./......."},  // heroes don't push each other
    // Side by side: each strikes what is in front of him.
    {"zendri", {"Qmm...", "Zmb..."}, "Qmm.../Zmb... m20 m20"},
    {"tessik", {"Qm....", "Zs...."}, "Q..m../Zs.... m20 s20"},
    {"pellin", {"Qm....", "Zk...."}, "Q...m./Z..... m20 k gone"},
    {"princess", {"Qg....", "Zm...."}, "Q...../Zm.... g gone m20"},
    {"slime", {"Qm....", "Zs...."}, "Q..m../Zs.... m10 s20"},
    {"yvrett", {"Zm....", "Qm...."}, "Zm..../Qm.... m20 m20"},
    // One behind the other, which costs all stars: the front one charges ahead.
    {"zendri", {"QZ..mm"}, "QZ...m m gone", true},
    {"zendri", {"QZ..mm"}, "QZ..mm"},
    {"orrin", {"......", "ZQ.b..", "......"}, "....../ZQ..../...... b gone", true},
};
// The index keeps the names apart, since guests occur more than once. GoogleTest allows only
// letters, digits and underscores here, so a guest with a hyphen in his name would need another
// scheme.
INSTANTIATE_TEST_SUITE_P(All, EachHeroAttackTest, testing::ValuesIn(attacks),
                         [](const auto& info) { return info.param.guest + std::to_string(info.index); });

TEST_F(HeroAttackTest, AHeroAndHisGhostAreOnlyLargerWhileSelected) {
    Play("tessik", {"....", "QZ.."});
    PlayerElement &quib = *battle.QuibPlayer(), &tessik = *battle.heroes.Other(quib);
    auto sizeOf = [](const MovingElement& one) {
        return one.Animation()->visualRoot->transform.LocalScale().y;
    };
    battle.Commander()->SetSelected(&tessik);
    // Quib's size while the other hero is selected, which serves as the normal size for the
    // comparisons below.
    const float size = sizeOf(quib);
    battle.Commander()->SetSelected(&quib);
    // Planning a step gives him a ghost, whose size is compared as well.
    quib.gamepad.OnMove({0, 1});
    quib.gamepad.OnMoveEnd();
    RunFrames(2);
    EXPECT_GT(sizeOf(*quib.Ghost()), size);
    battle.Commander()->SetSelected(&tessik);
    EXPECT_EQ(sizeOf(quib), size);
    EXPECT_EQ(sizeOf(*quib.Ghost()), size);
    // Compares with the figure in the asset too. Otherwise a hero who had been scaled for good
    // would pass, as long as he kept the same size.
    EXPECT_EQ(size, Assets::Get<Object>("elements/quib.json")->Find("Figure")->transform.LocalScale().y);
}

TEST_F(HeroAttackTest, AWideBossLosesMoreToTheStrikeThatCostsStars) {
    for (const std::string guest :
         {"zendri", "tessik", "mirelle", "pellin", "princess", "sorvik", "slime", "yvrett", "orrin"}) {
        // Plays a whole fight and returns what the boss has lost. Both formations get the same
        // charge, so a difference comes from where the heroes stand.
        auto loss = [&](const Rows& field) {
            Play(guest, field);
            battle.QuibPlayer()->GetBuff<SpecialAttackBuff>()->SetCharge(4);
            battle.heroes.ChooseAndMarkAttacks(nullptr);
            Strike();
            RunToDecision();  // Mirelle strikes late
            // Bosses from earlier fields are still in known, so the search runs from the back to
            // find the newest.
            const auto boss =
                std::find_if(known.rbegin(), known.rend(), [](const auto& one) { return one.first == 'B'; });
            return boss->second->Hitpoints()->MaxHitpoints() - boss->second->Hitpoints()->Hitpoints();
        };
        const int sideBySide = loss({"....", "Q...", "ZB.."});
        EXPECT_GT(loss({"....", "QZ..", "..B."}), sideBySide) << guest;
    }
}

TEST_F(HeroAttackTest, OrrinMakesBothInvisible) {
    Play("orrin", {"Qm.", "Z..", "..."});
    // Nothing has been struck yet: the plan made at the start of the level is enough.
    EXPECT_FALSE(battle.QuibPlayer()->IsVisible()) << "already while it is planned";
    Strike();
    // The chomper stands right before Quib and keeps all its hitpoints, so this attack does no
    // harm.
    EXPECT_EQ(Outcome(), "Qm./Z../...");
    RunToDecision();
    for (const PlayerElement* hero : {battle.QuibPlayer(), battle.ZendriPlayer()}) {
        EXPECT_TRUE(hero->GetBuff<InvisibilityBuff>());
        EXPECT_FALSE(hero->Attack()) << "it would give them away";
    }
}

TEST_F(HeroAttackTest, MirelleStrikesWhenTheMonstersHaveCome) {
    Play("mirelle", {"Q......", ".......", ".......", "Zm....."});
    HitpointsModule& hers = *battle.ZendriPlayer()->Hitpoints();
    // Her attack is announced at once, although the blow falls only later.
    EXPECT_FALSE(battle.ZendriPlayer()->marks.EnumerateMarks(MarkTag::Attack).empty());
    Strike();
    // The heroes' phase is over and nobody has been hurt. The loss shows up only after
    // RunToDecision.
    EXPECT_EQ(Outcome(), "Q....../......./......./Zm.....");
    EXPECT_FALSE(hers.IsEnabled()) << "she hides";
    RunToDecision();
    EXPECT_TRUE(hers.IsEnabled());
    // Takes the last element recorded, so the chomper has to come last in the battle's list.
    EXPECT_EQ(known.back().second->Hitpoints()->Hitpoints(), 10) << Outcome();
}

TEST_F(HeroAttackTest, SlingersHitEachOtherWhenTheHeroBetweenThemHasGone) {
    Play("zendri", {"l.Q.l", ".....", ".....", "....Z"});
    // The first turn is spent on aiming, so nobody is hurt yet.
    Strike();
    RunToDecision();
    ASSERT_EQ(Outcome(), "l.Q.l/...../...../....Z") << "they aim first";
    // One step down takes Quib out of the row between the slingers at columns 0 and 4. Each then
    // hits the other for 10.
    battle.QuibPlayer()->gamepad.OnMove({0, -1});
    battle.QuibPlayer()->plan.Stop();
    Strike();
    RunToDecision();
    EXPECT_EQ(Outcome(), "l...l/..Q../...../....Z l10 l10");
}

TEST_F(HeroAttackTest, TheSignOfAHitIsAboveThePlaceWhereTheHeroWillBe) {
    Play("zendri", {"l.Q...", "......", "......", ".....Z"});
    Strike();
    RunToDecision();
    PlayerElement& quib = *battle.QuibPlayer();
    // Searches inactive objects too, because the sign may be hidden at this moment.
    auto& sign = *quib.Owner().GetInChildren<UIElementTarget>(Include::All);
    const auto signPlace = [&] { return sign.Owner().Find("Sign")->transform.WorldPosition(); };
    RunFrames(5);
    ASSERT_TRUE(sign.ShouldBeVisible());
    const glm::vec3 before = signPlace();
    // From column 2 to column 1, still in the row of the slinger at column 0, so the sign has to
    // stay visible.
    quib.gamepad.OnMove({-1, 0});
    quib.plan.Stop();
    RunFrames(5);
    ASSERT_TRUE(sign.ShouldBeVisible()) << "he stays in the line of fire";
    const glm::vec3 way =
        quib.GhostOrSelf().Owner().transform.WorldPosition() - quib.Owner().transform.WorldPosition();
    // Makes sure that his ghost really stands elsewhere. If the way were zero, the next check
    // would pass with a sign that never moves.
    EXPECT_GT(glm::length(way), 1);
    EXPECT_LT(glm::distance(signPlace() - before, way), 0.2f);
}

TEST_F(HeroAttackTest, PushesAndInjuriesHaveDifferentSigns) {
    // On the first field the chomper has free cells behind it and is blown away. On the second a
    // wall stops it, so it is hurt instead.
    for (const auto& [field, sign] : {std::pair{Rows{"Zm......", "........", ".......Q"}, "Sign/Blown"},
                                      std::pair{Rows{"Zm#.....", "........", ".......Q"}, "Sign/One"}}) {
        // Otherwise the search below would find the chomper of the last field.
        known.clear();
        Play("tessik", field);
        // Added to the battle's own object, which stays for the next field, so it is destroyed at
        // the end of each round.
        auto& foresight = battle.Owner().Add<Foresight>();
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        RunFrames(5);
        const CellElement& chomper =
            *std::ranges::find(known, 'm', &decltype(known)::value_type::first)->second;
        Object& target = chomper.Owner().GetInChildren<UIElementTarget>(Include::All)->Owner();
        // Checks both signs, so that showing the two at once fails as well.
        for (const std::string one : {"Sign/Blown", "Sign/One"})
            EXPECT_EQ(target.Find(one)->IsActive(), one == sign) << field.front() << " " << one;
        foresight.Destroy();
    }
}

TEST_F(HeroAttackTest, MonstersThatWillBeBeatenHaveASignOfTheirOwn) {
    // One blow from Zendri finishes a skitter but costs a chomper only 10 hitpoints, as the table
    // above shows, so the same attack calls for two pictures.
    for (const auto& [monster, picture] : {std::pair{'k', "mark-beaten"}, std::pair{'m', "mark-hit"}}) {
        known.clear();
        Play("zendri", {std::string("Z") + monster + "......", "........", ".......Q"});
        auto& foresight = battle.Owner().Add<Foresight>();
        battle.heroes.ChooseAndMarkAttacks(nullptr);
        RunFrames(5);
        const CellElement& target =
            *std::ranges::find(known, monster, &decltype(known)::value_type::first)->second;
        const Object& sign = target.Owner().GetInChildren<UIElementTarget>(Include::All)->Owner();
        // Both monsters use the same sign object, and only its sprite tells the cases apart.
        EXPECT_EQ(sign.Find("Sign/One")->Get<SpriteRenderer>()->sprite,
                  Assets::Get<Sprite>("interface/" + std::string(picture) + ".svg"))
            << monster;
        foresight.Destroy();
    }
}

TEST_F(HeroAttackTest, AHeroInTheWayOfABlowSaysSo) {
    // Zendri reaches two cells ahead. In "ZQm" Quib stands between the guest and a monster within
    // reach. In "Z.mQ" he is behind it, in "ZQ.m" the monster is three cells away, and in the last
    // field he is in another row.
    const std::pair<Rows, bool> fields[] = {
        {{"ZQm"}, true}, {{"Z.mQ"}, false}, {{"ZQ.m"}, false}, {{"Zm.", "Q.."}, false}};
    for (const auto& [field, isInTheWay] : fields) {
        Play("zendri", field);
        battle.Commander()->SetSelected(battle.ZendriPlayer());
        RunFrames(2);
        auto isSaid = [](const PlayerElement& hero) {
            return hero.Owner().GetInChildren<UIInTheWay>(Include::All)->ShouldBeVisible();
        };
        EXPECT_EQ(isSaid(*battle.QuibPlayer()), isInTheWay) << field.front();
        // The one who strikes must not be told that he stands in his own way.
        EXPECT_FALSE(isSaid(*battle.ZendriPlayer()));
    }
}

}  // namespace
}  // namespace quib
