/*
 * Turns a legend entry into the templates its elements are made from. KindsOf remembers the result
 * for each entry. MakeKinds hands the component changes to the elements they belong to, adds the
 * boss's behaviour to the first, and asks Assets for a copy wherever something changed. A kind
 * starts with its copy equal to the original, so unchanged ones need no special case.
 */
#include "battle/grid/field/LegendCopies.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "battle/grid/field/CellElement.h"
#include "engine/data/Assets.h"
#include "engine/fields/ComponentClass.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

using Json = nlohmann::ordered_json;
using Kind = LegendCopies::Kind;

// The key is the entry's address, not its content, so entries must stay in place while this object
// lives. The returned reference stays valid when others are added, because map nodes don't move.
const std::vector<Kind>& LegendCopies::KindsOf(const GridBlueprint::CellConfiguration& entry) {
    const auto [place, isNew] = known.try_emplace(&entry);
    if (isNew) place->second = MakeKinds(entry);
    return place->second;
}

// False too if the template is null or isn't an Object.
static bool HasComponent(const Kind& kind, const std::string& className) {
    const auto* object = dynamic_cast<const Object*>(kind.original.Get());
    return object && std::ranges::any_of(object->Components(), [&](const Component* component) {
               return component->Class().name == className;
           });
}

namespace {

class FindReference : public FieldVisitor {
public:
    using FieldVisitor::Visit;

    void Visit(const ReferenceField& field) override { target = field.Target(); }

    Tracked* target = nullptr;
};

}  // namespace

/// The behaviour in the template's profile, which defines the boss's look. Empty if there is no such file.
static Json BehaviourOfTemplate(CellElement& element) {
    FindReference profile;
    for (const Field& field : element.Class().fields)
        if (field.name == std::string_view("enemyProfile"))
            field.visit(static_cast<Component*>(&element), profile);
    const Assets& assets = World::Current().assets;
    const std::string* path = profile.target ? assets.PathOf(*profile.target) : nullptr;
    const auto text = path ? assets.ReadText(*path) : std::nullopt;
    const Json written = text ? Json::parse(*text) : Json::object();
    const auto behaviours = written.find("behaviours");
    // A missing list, an empty one, or one whose first item isn't an object gives an empty object,
    // so the caller can merge into the result either way.
    const bool isThere =
        behaviours != written.end() && !behaviours->empty() && behaviours->front().is_object();
    return isThere ? behaviours->front() : Json::object();
}

/// The component's class name. Empty if it is missing or not a string.
static std::string ClassIn(const Json& component) {
    const auto found = component.is_object() ? component.find("class") : component.end();
    return found != component.end() && found->is_string() ? found->get<std::string>() : "";
}

/// A boss is a monster whose profile has a single behaviour. What the level says about it is merged into the
/// behaviour of the template's profile.
static void AddBehaviour(const Object& boss, const std::string& written, Json& changes) {
    auto* element = boss.Get<CellElement>();
    if (!element) return;
    Json behaviour = BehaviourOfTemplate(*element);
    // Replaces whole top-level keys: {"a": 1, "b": 2} updated with {"b": 3} gives {"a": 1, "b":
    // 3}. Nested objects are replaced, not merged.
    behaviour.update(Json::parse(written));
    const std::string& className = element->Class().name;
    // If the legend already changes this class, that entry is reused and keeps its other fields,
    // but an enemyProfile in it is overwritten.
    auto change = std::ranges::find(changes, className, ClassIn);
    if (change == changes.end()) change = changes.insert(changes.end(), {{"class", className}});
    (*change)["enemyProfile"] = {{"class", "EnemyProfile"}, {"behaviours", {behaviour}}};
}

std::vector<Kind> LegendCopies::MakeKinds(const GridBlueprint::CellConfiguration& entry) {
    std::vector<Kind> kinds;
    for (const Ref<Tracked>& element : entry.elements)
        kinds.push_back({element, element});
    const bool hasChanges = !entry.components.text.empty() || !entry.behaviour.text.empty();
    if (kinds.empty() || (!hasChanges && entry.name.empty())) return kinds;

    std::vector<Json> changes(kinds.size(), Json::array());
    // A null Json has no items, so without components the loop is skipped.
    const Json components = entry.components.text.empty() ? Json() : Json::parse(entry.components.text);
    for (const Json& component : components) {
        const std::string className = ClassIn(component);
        const auto owner =
            std::ranges::find_if(kinds, [&](const Kind& kind) { return HasComponent(kind, className); });
        // If only the second element has the class, the index is 1. If none has it, the change
        // goes to the first element.
        changes[owner == kinds.end() ? 0 : owner - kinds.begin()].push_back(component);
    }
    const auto* first = dynamic_cast<const Object*>(kinds.front().original.Get());
    // Comes after the loop, so that AddBehaviour finds what the legend wrote for the same
    // component.
    if (first && !entry.behaviour.text.empty()) AddBehaviour(*first, entry.behaviour.text, changes.front());

    Assets& assets = World::Current().assets;
    const std::string& place =
        entry.components.place.empty() ? entry.behaviour.place : entry.components.place;
    for (size_t i = 0; i < kinds.size(); ++i) {
        const bool isNamed = i == 0 && !entry.name.empty();
        const std::string* path = kinds[i].original ? assets.PathOf(*kinds[i].original) : nullptr;
        // Without a path there is nothing a copy could name as its template. Skipped kinds keep
        // the original as their copy.
        if (!path || (changes[i].empty() && !isNamed)) continue;
        Json copy{{"template", *path}, {"components", changes[i]}};
        if (isNamed) copy["name"] = entry.name;
        kinds[i].copy = assets.GetCopy(copy, place);
    }
    return kinds;
}

}  // namespace quib
