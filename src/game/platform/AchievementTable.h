/*
 * Defines the achievements as compile-time constants, together with lists of what some of them
 * depend on. A constant is handed to Achievements::Achieved, where GetIdentifierFor picks the
 * field that suits the store. The constants come before ACHIEVEMENTS_LEVEL because its initializer
 * copies them; an element of it is a separate object, to be matched by its identifier and not by
 * its address. The texts are views of string literals, which last for the whole run, so copies of
 * an entry stay valid.
 */
#pragma once

#include "game/platform/AchievementId.h"

namespace quib {

/// All achievements of the game. The number is the identifier in the console's store.
struct AchievementTable {
    // The fields are filled by position: our identifier, the Google Play name, the GameCore name,
    // then maxValue and gameCenterGroup. An entry that stops after the third keeps maxValue at 0
    // and gameCenterGroup at false, so this one is "1" for GameCore and "aid_end_of_tutorial" for
    // GameCenter. None of the first three can be left out, or the later ones would move up a
    // field.
    static constexpr AchievementId AID_END_OF_TUTORIAL{"aid_end_of_tutorial", "", "1"};
    // The numbers follow the order of declaration but are written out, not derived from it. Moving
    // a line keeps its number, and a line inserted here must not renumber those after it, or
    // GameCore would be told of the wrong achievement.
    static constexpr AchievementId AID_END_VORN{"aid_end_vorn", "", "2"};
    static constexpr AchievementId AID_END_QUANDRIL{"aid_end_quandril", "", "3"};
    static constexpr AchievementId AID_END_GEAR{"aid_end_gear", "", "4"};
    static constexpr AchievementId AID_END_SLIME{"aid_end_slime", "", "5"};
    static constexpr AchievementId AID_END_HELL{"aid_end_hell", "", "6"};
    static constexpr AchievementId AID_END_TIME{"aid_end_time", "", "7"};
    static constexpr AchievementId AID_END_GHOST{"aid_end_ghost", "", "8"};
    static constexpr AchievementId AID_END_SPY{"aid_end_spy", "", "9"};
    // Unlike the stickers, the chests and the house dialogues, this one has no list of required
    // items in the table, so the code that reports it has to know the condition.
    static constexpr AchievementId AID_ALL_SUBQUESTS{"aid_all_subquests", "", "10"};
    // STICKERS has 16 names, yet maxValue stays 0: the whole set is reported once, with the
    // one-argument Achieved. Passing this maxValue on as a target would fail the check there,
    // which wants more than 0.
    static constexpr AchievementId AID_ALL_STICKERS{"aid_all_stickers", "", "11"};
    static constexpr AchievementId AID_END_SECRET{"aid_end_secret", "", "12"};
    // CHESTS runs from "ost_01" to "ost_16". A name built from a number needs the same leading
    // zero, since "ost_1" doesn't equal "ost_01".
    static constexpr AchievementId AID_ALL_CHESTS{"aid_all_chests", "", "13"};
    static constexpr AchievementId AID_PET_DOG{"aid_pet_dog", "", "14"};
    // HOUSE_INTERACTION_DIALOGS has 71 names, and the set is complete when the last of them has
    // been saved. A dialogue that is renamed or dropped has to change in the list too, or the set
    // could no longer be completed.
    static constexpr AchievementId AID_ALL_HOUSE{"aid_all_house", "", "15"};
    // The fourth value is maxValue. Achieved doesn't read it, so the caller has to pass the target
    // as well: Achieved(AID_KILL_100, 40, 100) reports 40 of 100 steps. The number in the name is
    // a separate literal, to be kept equal to maxValue by hand.
    static constexpr AchievementId AID_KILL_100{"aid_kill_100", "", "16", 100};
    static constexpr AchievementId AID_KILL_500{"aid_kill_500", "", "17", 500};
    // The three kill entries are achievements of their own, and a report for one doesn't reach the
    // others. A count of 600 would be past the targets of 100 and 500 and stand at 600 of 1000
    // here.
    static constexpr AchievementId AID_KILL_1000{"aid_kill_1000", "", "18", 1000};
    static constexpr AchievementId AID_CLEAN_100_GOO{"aid_clean_100_goo", "", "19", 100};
    static constexpr AchievementId AID_REVEAL_100_ILLUSIONS{"aid_reveal_100_illusions", "", "20", 100};
    static constexpr AchievementId AID_TEAMKILL_100{"aid_teamkill_100", "", "21", 100};
    static constexpr AchievementId AID_PUSH_20_LAVA{"aid_push_20_lava", "", "22", 20};
    // Not in ACHIEVEMENTS_LEVEL in spite of its prefix, since that array is for achievements tied
    // to a single level. Code that walks through the array doesn't meet this one.
    static constexpr AchievementId AID_LEVEL_NO_KILL{"aid_level_no_kill", "", "23"};
    // The first of the 16 entries, "24" to "39", that ACHIEVEMENTS_LEVEL repeats. A new one for a
    // single level has to be added in both places.
    static constexpr AchievementId AID_LEVEL_VORN_5_KILL_ALL{"aid_level_vorn_5_kill_all", "", "24"};
    static constexpr AchievementId AID_LEVEL_VORN_8_NO_DOORS{"aid_level_vorn_8_no_doors", "", "25"};
    static constexpr AchievementId AID_LEVEL_VORN_8_ALL_DOORS{"aid_level_vorn_8_all_doors", "", "26"};
    // Stores see the text and not the constant's name. Renaming the constant changes nothing for
    // them, while editing the text changes what is sent to a store that uses our identifier.
    static constexpr AchievementId AID_LEVEL_TIME_5_REVEAL_ALL_TREES{"aid_level_time_5_reveal_all_trees", "",
                                                                     "27"};
    static constexpr AchievementId AID_LEVEL_TIME_7_REVEAL_ALL_ROOMS{"aid_level_time_7_reveal_all_rooms", "",
                                                                     "28"};
    static constexpr AchievementId AID_LEVEL_GEAR_4_PUSH_4{"aid_level_gear_4_push_4", "", "29"};
    static constexpr AchievementId AID_LEVEL_GEAR_7_EXPLOSE_4{"aid_level_gear_7_explose_4", "", "30"};
    static constexpr AchievementId AID_LEVEL_HELL_7_END_SOLO{"aid_level_hell_7_end_solo", "", "31"};
    static constexpr AchievementId AID_LEVEL_HELL_9_DESTROY_4{"aid_level_hell_9_destroy_4", "", "32"};
    // The 12 is only part of the name, like the last 4 in AID_LEVEL_GEAR_4_PUSH_4: maxValue is 0,
    // so there are no steps to report on the way.
    static constexpr AchievementId AID_LEVEL_SLIME_4_BOUNCE_12{"aid_level_slime_4_bounce_12", "", "33"};
    static constexpr AchievementId AID_LEVEL_SLIME_7_LEFT_SIDE{"aid_level_slime_7_left_side", "", "34"};
    // ACHIEVEMENTS_LEVEL has the next entry ahead of this one, so adding 24 to an index there
    // doesn't give the number: index 11 holds "36" and index 12 holds "35".
    static constexpr AchievementId AID_LEVEL_GHOST_8_NO_KILL{"aid_level_ghost_8_no_kill", "", "35"};
    static constexpr AchievementId AID_LEVEL_GHOST_8_KILL_GHOSTS{"aid_level_ghost_8_kill_ghosts", "", "36"};
    static constexpr AchievementId AID_LEVEL_SPY_4_KILL_ALL{"aid_level_spy_4_kill_all", "", "37"};
    static constexpr AchievementId AID_LEVEL_SPY_9_NO_PORTALS_MINES{"aid_level_spy_9_no_portals_mines", "",
                                                                    "38"};
    static constexpr AchievementId AID_LEVEL_PRINCESS_6_DESTROY_PORTALS{
        "aid_level_princess_6_destroy_portals", "", "39"};
    // Ends the run from "1" to "40", which has no gaps or repeats. A further entry needs a number
    // that isn't in use, since nothing in the table detects a duplicate.
    static constexpr AchievementId AID_COMPLETE_GAME{"aid_complete_game", "", "40"};

    /// Those that belong to a single level. An AchievementElement watches over them.
    static constexpr AchievementId ACHIEVEMENTS_LEVEL[] = {
        AID_LEVEL_VORN_5_KILL_ALL,         AID_LEVEL_VORN_8_NO_DOORS,
        AID_LEVEL_VORN_8_ALL_DOORS,        AID_LEVEL_TIME_5_REVEAL_ALL_TREES,
        AID_LEVEL_TIME_7_REVEAL_ALL_ROOMS, AID_LEVEL_GEAR_4_PUSH_4,
        AID_LEVEL_GEAR_7_EXPLOSE_4,        AID_LEVEL_HELL_7_END_SOLO,
        AID_LEVEL_HELL_9_DESTROY_4,        AID_LEVEL_SLIME_4_BOUNCE_12,
        AID_LEVEL_SLIME_7_LEFT_SIDE,       AID_LEVEL_GHOST_8_KILL_GHOSTS,
        AID_LEVEL_GHOST_8_NO_KILL,         AID_LEVEL_SPY_4_KILL_ALL,
        AID_LEVEL_SPY_9_NO_PORTALS_MINES,  AID_LEVEL_PRINCESS_6_DESTROY_PORTALS};

    // What some achievements require. Code that saves one of these checks whether it was the last.

    /// Items for AID_ALL_STICKERS.
    static constexpr std::string_view STICKERS[] = {
        "BigChomperBingo", "YvrettBingo",  "ChomperBingo", "PellinBingo", "QuibBingo",   "EyeChomperBingo",
        "SorvikBingo",     "TobbrinBingo", "TessikBingo",  "OrrinBingo",  "PortalBingo", "PrincessBingo",
        "RedChomperBingo", "SlimeBingo",   "SpikeyBingo",  "MirelleBingo"};

    /// Items for AID_ALL_CHESTS.
    static constexpr std::string_view CHESTS[] = {"ost_01", "ost_02", "ost_03", "ost_04", "ost_05", "ost_06",
                                                  "ost_07", "ost_08", "ost_09", "ost_10", "ost_11", "ost_12",
                                                  "ost_13", "ost_14", "ost_15", "ost_16"};

    /// Dialogues for AID_ALL_HOUSE.
    static constexpr std::string_view HOUSE_INTERACTION_DIALOGS[] = {"House_2F_Tobbrin",
                                                                     "House_2F_art",
                                                                     "House_2F_plant",
                                                                     "House_2F_paintings",
                                                                     "House_2F_hanging_pot",
                                                                     "House_2F_table",
                                                                     "House_TobransRoom_Trash",
                                                                     "House_TobransRoom_Wardrobe",
                                                                     "House_TobransRoom_desk",
                                                                     "House_TobransRoom_plant",
                                                                     "House_TobransRoom_poster_2",
                                                                     "House_TobransRoom_dresser",
                                                                     "House_TobransRoom_window",
                                                                     "House_TobransRoom_mangas",
                                                                     "House_TobransRoom_bed",
                                                                     "House_TobransRoom_posters",
                                                                     "House_TobransRoom_SecretBox",
                                                                     "House_2F_liv_tv_game",
                                                                     "House_2F_liv_sofa",
                                                                     "House_2F_liv_mom_desk",
                                                                     "House_2F_sis_bed_plushes",
                                                                     "House_2F_sis_cabinet",
                                                                     "House_2F_sis_toys",
                                                                     "House_2F_toi_toilet",
                                                                     "House_2F_toi_shelves",
                                                                     "House_2F_arc_window",
                                                                     "House_2F_arc_grandpa_workdesk",
                                                                     "House_2F_arc_old_radio",
                                                                     "House_2F_arc_box",
                                                                     "House_2F_arc_cabinet",
                                                                     "House_2F_arc_big_shelves",
                                                                     "House_2F_par_cab_books",
                                                                     "House_2F_par_double_bed",
                                                                     "House_2F_par_cab_lamp",
                                                                     "House_2F_par_box_clothes",
                                                                     "House_2F_par_open_box",
                                                                     "House_2F_par_shoes_box",
                                                                     "House_2F_par_wardrobe",
                                                                     "House_2F_fat_bookshelf",
                                                                     "House_2F_fat_boxes",
                                                                     "House_2F_fat_office",
                                                                     "House_2F_bal_washing_machine",
                                                                     "House_2F_bal_air_conditioner",
                                                                     "House_2F_bal_plants_pots",
                                                                     "House_2F_bal_stuff",
                                                                     "House_1F_kit_wastebin",
                                                                     "House_1F_kit_kitchen",
                                                                     "House_1F_kit_stove",
                                                                     "House_1F_kit_fridge",
                                                                     "House_1F_kit_table",
                                                                     "House_1F_bat_shower",
                                                                     "House_1F_bat_bathtub",
                                                                     "House_1F_bat_washbasin",
                                                                     "House_1F_bat_cabinet",
                                                                     "House_1F_toi_washbasin",
                                                                     "House_1F_toi_shelf",
                                                                     "House_1F_toi_washlet",
                                                                     "House_1F_cor_bookshelf",
                                                                     "House_1F_cor_painting",
                                                                     "House_1F_cor_grandma_door",
                                                                     "House_1F_cor_pots",
                                                                     "House_1F_cor_shoe_cabinet",
                                                                     "House_1F_tat_ancestor",
                                                                     "House_1F_tat_butsudan",
                                                                     "House_1F_tat_kakemono",
                                                                     "House_1F_tat_cushions",
                                                                     "House_Garden_big_stone",
                                                                     "House_Garden_flowers",
                                                                     "House_Garden_bamboos",
                                                                     "House_Garden_tree",
                                                                     "House_Garden_dog_kennel"};
};

}  // namespace quib
