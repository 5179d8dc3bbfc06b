#pragma once

#include <string>
#include <vector>

#include "app/scenes/ClipEffect.h"
#include "app/scenes/Fighter.h"
#include "app/scenes/Jukebox.h"

namespace quib {

/// For tuning effects: one figure strikes another one. Pages of buttons play all that can happen on the
/// battlefield, and clips, sounds and pieces of music by themselves.
class EffectShow : public Component {
public:
    /// The first blow on the pages that is this striker's.
    void Strike();
    void NextStriker() { ChangeFigure(strikerIndex); }
    void NextTarget() { ChangeFigure(targetIndex); }
    /// Strikes away from the player, or towards him.
    void TurnAround();

    /// "clips", "views", "sounds", "music", or the name of a group of acts.
    void ShowPage(std::string name);
    void Choose(const std::string& choice);

protected:
    void OnFirstFrame() override;

private:
    struct Figure {
        std::string name;  // "quib"
        ClipEffect hurt;
        ClipEffect death;
        std::vector<std::string> clips{"idle", "walk", "attack", "hit", "death"};

        BOOST_DESCRIBE_CLASS(Figure, (), (name, hurt, death, clips), (), ())
    };

    /// What a character does, or what happens to it.
    struct Act {
        std::string name;
        std::string striker;   // "quib", "figures/egg", "field/chest.svg"; none: whoever is there
        std::string becomes;   // at the impact, the thing's next picture
        ClipEffect strike;     // where he stands
        bool isCombo = false;  // the partner helps
        Effect center;         // then between the two
        Effect blow;           // in each cell that it reaches
        int reach = 1;         // in cells, ahead of him
        float pace = 0;        // seconds from one to the next

        BOOST_DESCRIBE_CLASS(Act, (), (name, striker, becomes, strike, isCombo, center, blow, reach, pace),
                             (), ())
    };

    struct Group {
        std::string name;
        std::vector<Act> acts;

        BOOST_DESCRIBE_CLASS(Group, (), (name, acts), (), ())
    };

    Act* FindAct(const std::string& name);
    void ChangeFigure(size_t& index);
    void ShowFigures();
    void ShowName(const Ref<Object>& button, const std::string& shown);
    void Begin(Act& act);
    Routine Perform(Act act);
    glm::vec3 MiddleOfHeroes() const;
    void BeStruck();
    Routine Walk();
    void AddChoice(const std::string& choice);

    std::vector<Figure> figures;
    Effect step;
    ClipEffect help;  // what the partner does
    std::vector<Group> groups;
    std::vector<std::string> views, sounds, music;  // all there are, as in "shake-hit"
    Ref<Fighter> striker, target, partner;
    Ref<Object> strikerButton, targetButton;
    Ref<Object> choices;
    Ref<Object> choiceButton;  // the template
    Ref<Jukebox> jukebox;

    size_t strikerIndex = 0;
    size_t targetIndex = 2;
    bool isUpward = false;
    int blows = 0;
    std::string page;
    RoutineHandle striking;

    BOOST_DESCRIBE_CLASS(EffectShow, (Component), (), (),
                         (figures, step, help, groups, views, sounds, music, striker, target, partner,
                          strikerButton, targetButton, choices, choiceButton, jukebox))
};

}  // namespace quib
