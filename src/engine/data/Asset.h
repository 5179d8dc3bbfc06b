#pragma once

#include <boost/describe/class.hpp>
#include <memory>
#include <string>

#include "engine/references/Tracked.h"

namespace engine {

/// Something that is loaded once and then shared: a picture, a sound, a material, the record of a level.
/// Data names the path of its file, code gets it with
///
///     Assets::Get<Material>("materials/outline.json")
///
/// An asset that consists of described fields is a file {"class": "Material", "shader": "outline"}. Describe
/// the class like a component and register it with one line in its .cpp, which includes Describe.h:
///
///     REGISTER_ASSET(Material)
///
/// Such an asset can also be written in place, in the field that refers to it: {"glow": {"class": "Material",
/// "shader": "outline"}}. Equal ones in one file become a single asset.
///
/// An asset may change while the game runs; its file never does.
class Asset : public Tracked {
public:
    /// The path of its file.
    const std::string& Path() const { return path; }
    /// The file's name without folder and ending: "outline".
    std::string Name() const;

protected:
    /// Called once, when the fields are filled and the references connected.
    virtual void OnLoaded() {}

private:
    friend class Assets;

    std::string path;

    BOOST_DESCRIBE_CLASS(Asset, (), (), (), ())
};

/// For assets that aren't JSON, in the .cpp of their class. The function returns a std::unique_ptr to the
/// asset in this file, or null after logging what is wrong:
///
///     REGISTER_LOADER(".ogg", &LoadClip)
#define REGISTER_LOADER(ending, load) REGISTER_LOADER_NUMBERED(ending, load, __COUNTER__)
#define REGISTER_LOADER_NUMBERED(ending, load, number) REGISTER_LOADER_NAMED(ending, load, number)
#define REGISTER_LOADER_NAMED(ending, load, number)                                      \
    [[maybe_unused]] static const bool isLoader##number##Registered = engine::AddLoader( \
        ending, [](const std::string& path) -> std::unique_ptr<engine::Asset> { return (load)(path); });

using AssetLoader = std::unique_ptr<Asset> (*)(const std::string& path);

/// For REGISTER_LOADER.
bool AddLoader(std::string ending, AssetLoader loader);

}  // namespace engine
