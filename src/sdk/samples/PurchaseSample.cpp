// Tries out purchases without any game:
//
//     purchase_sample [--data FOLDER]     where the test store keeps what was bought
//
// A tidewick_server that was started in the same folder registers the device.
#include <cstring>
#include <exception>
#include <filesystem>
#include <iostream>
#include <string>

#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/net/Http.h"
#include "engine/scene/Template.h"
#include "engine/store/Store.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/purchasing/PurchaseSampleRunner.h"

using namespace engine;

// One try block spans the whole run, so a missing settings file, unreadable JSON or any other
// standard exception ends as one line on the error stream and exit code 1.
int main(int argc, char** argv) {
    try {
        // The path starts from the executable itself, so the sample finds its resources whatever
        // folder it is started from.
        const std::filesystem::path folder =
            std::filesystem::canonical("/proc/self/exe").parent_path() / "resources";
        std::string data = "purchase-sample";
        // With any other arguments the default stays, without a message: "--data" with no folder
        // after it gives an argc of 2 and is ignored.
        if (argc == 3 && std::strcmp(argv[1], "--data") == 0) data = argv[2];
        Engine engine({.DataFolder = data, .ResourcesFolder = folder.string(), .Title = "Purchases"});

        Json settings = Json::Parse(ReadFile(folder / "settings.json").value());
        Engine::Http().Trust(settings["hosts"]["certificate"].AsString());
        Json& store = settings["store"];
        // This replaces the products of the settings file, in memory and not on disk. It has to
        // come before Describe, which is handed the changed object.
        store["products"] = Json::Object{
            {"com.ambercrest.apples_10.sku299", "2.99"},   {"com.ambercrest.apples_20.sku199", "1.99"},
            {"com.ambercrest.test_nc_1", "4.99"},          {"com.ambercrest.test_nc_2", "4.99"},
            {"com.ambercrest.test_monthly_sub_1", "9.99"}, {"com.ambercrest.test_weekly_sub_1", "3.99"}};
        Engine::Store().Describe(store);
        Ambercrest::SDK::Start();

        ComponentTypes::Add<Ambercrest::PurchaseSampleRunner>("PurchaseSampleRunner");
        Template::Read(ReadFile(SAMPLE).value(), "PurchaseSample")->Instantiate();
        engine.Run();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "purchase_sample: " << error.what() << '\n';
        return 1;
    }
}
