/*
 * Brings a neighbour into view when a task is ready, lets him wait under a cloud and sends him off
 * again once the reward is taken. Two delays and one mover drive it: SpawnDailyCharacter fills
 * _next, LetNextCome makes that the present one and waits, InitializeCharacter walks him in, and
 * HideCharacter and MoveAndHide walk him out. Both walks end in OnArrived, which tells them apart
 * by _isOnWayHome and, after the way out, begins again with LetNextCome. A name that comes while
 * somebody is leaving waits in _next.
 */
#include "mapobjects/visitors/MapObjectDailyTask.h"

#include <algorithm>
#include <utility>

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "engine/Engine.h"
#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/FigureMover.h"
#include "mapobjects/visitors/DailyTaskVisitor.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TooltipType.h"

namespace game {

static const Components<MapObjectDailyTask> components;
namespace {

constexpr float _TIME_FADE_UNFADE = 1.2f;
constexpr float _CHARACTER_SPEED = 0.3f;  // seconds for a tile
constexpr float _TIME_DELAY_APPEAR_AND_HIDE = 5;
constexpr Vec2Int HomeOffset{7, 0};  // in tiles from where he waits, roughly
// 14 nodes are 13 steps, so a walk takes at most 3.9 seconds at 0.3 a step, less than the 5
// seconds before somebody leaves.
constexpr size_t MaxWay = 14;

}  // namespace

MapObjectDailyTask::MapObjectDailyTask() = default;
MapObjectDailyTask::~MapObjectDailyTask() = default;

LocationDailyTaskHandler& MapObjectDailyTask::Task() const {
    return LocationManager().DailyTask();
}

// Keeps the waiting place apart from where the object is. InitializeCharacter moves the object
// through the base version, since this one would overwrite the waiting place with the start of the
// way.
void MapObjectDailyTask::SetPosition(const Vec3& position) {
    _dailyTaskCharacterPoint = position;
    MapObjectBase::SetPosition(position + FigureMover::BeforeTile);
}

// --- its life ---

void MapObjectDailyTask::PostInit() {
    _mover =
        std::make_unique<FigureMover>(Managers(), Object(), false, _CHARACTER_SPEED, [this] { OnArrived(); });
    // The mover and these three come before the level, whose handler runs within Add and may go on
    // to PostInitialize, so whatever that sets off finds a listener and a mover.
    _subscriptions.Add(Task().OnTaskReady, on<&MapObjectDailyTask::SpawnDailyCharacter>(this));
    _subscriptions.Add(Task().OnTaskCompleted, on<&MapObjectDailyTask::UpdateTooltip>(this));
    _subscriptions.Add(Task().OnRewardCollected, on<&MapObjectDailyTask::HideCharacter>(this));
    // Hears the present level at once.
    _subscriptions.Add(GameValuesManager().Level().Changed(), on<&MapObjectDailyTask::WaitForTask>(this));
}

void MapObjectDailyTask::WaitForTask(int) {
    if (!Task().IsGetActiveTask()) return;
    GameValuesManager().Level().Changed().Remove(on<&MapObjectDailyTask::WaitForTask>(this));
    Task().PostInitialize();
}

void MapObjectDailyTask::OnDispose() {
    _waiting.Kill();
    _mover.reset();
    _cloud.Show(*this, std::nullopt);
}

void MapObjectDailyTask::OnPointerUp(PointerEvent*) {
    const DailyTaskData* task = Task().Task();
    if (task && !task->IsRewardCollected) WindowsManager().Open(WindowType::UI_Window_DailyTask);
}

Vec3 MapObjectDailyTask::GetTooltipPosition() const {
    return _visitor ? _visitor->TooltipPivot().WorldPosition() : Vec3();
}

void MapObjectDailyTask::UpdateTooltip() {
    const DailyTaskData* task = Task().Task();
    if (!_visitor || _isLeaving || _mover->IsMoving() || !task) return;  // nobody is here
    _cloud.Show(*this, task->IsComplete ? CloudInformationType::Tooltip_CheckMark
                                        : CloudInformationType::Tooltip_Ready);
}

// --- coming and going ---

// The way from the place where the neighbour waits to where he comes into sight, around what stands between.
std::vector<Node> MapObjectDailyTask::WayHome() const {
    const Vec2Int here = ToCell(_dailyTaskCharacterPoint);
    CharactersPathBuilder& paths = PathHandler().CharactersPath();
    // Takes the first tile near the offset whose way has 2 to 14 nodes. If there is none, the way
    // is just the tile he waits on, and he comes and goes on the spot.
    for (const Vec2Int tile : GetCellsAround(here + HomeOffset, {1, 1}, HomeOffset.X)) {
        std::vector<Node> way = paths.GetCharacterPath(here, tile, false);
        if (way.size() > 1 && way.size() <= MaxWay) return way;
    }
    return {{.tileX = here.X, .tileY = here.Y}};
}

void MapObjectDailyTask::SpawnDailyCharacter(const std::string& character) {
    if (character == _character && !_isLeaving) return UpdateTooltip();
    // If somebody is leaving already, this is all: OnArrived lets the next one come.
    _next = character;
    if (_character.empty()) {
        LetNextCome();
    } else if (!_isLeaving) {
        HideCharacter();  // a new day, and somebody else's turn
    }
}

void MapObjectDailyTask::LetNextCome() {
    _isLeaving = false;
    _character = std::exchange(_next, {});
    if (_character.empty()) return;
    _waiting =
        Engine::Tweens()
            .Delay(this, _TIME_DELAY_APPEAR_AND_HIDE, on<&MapObjectDailyTask::InitializeCharacter>(this))
            .Unscaled();
}

void MapObjectDailyTask::InitializeCharacter() {
    _visitor = AddressablesManager().Loader().InstantiatePrefabSync<DailyTaskVisitor>(
        AddressablesPath::PrefabPath("DailyTask_" + _character), _skinNode.Get());
    // Without a visitor _character stays set, and HideCharacter later goes straight on to the next
    // one.
    if (!_visitor) return;
    _visitor->UnFade({}, _TIME_FADE_UNFADE);
    _visitor->SetOut();
    _isOnWayHome = false;
    std::vector<Node> way = WayHome();
    std::ranges::reverse(way);
    MapObjectBase::SetPosition(Vec3{float(way.front().tileX), float(way.front().tileY)} +
                               FigureMover::BeforeTile);
    _mover->Walk(way);
}

void MapObjectDailyTask::OnArrived() {
    if (!_isOnWayHome) {
        _visitor->Wait();
        return UpdateTooltip();
    }
    _visitor->Object().Destroy();
    _visitor = nullptr;
    LetNextCome();
}

void MapObjectDailyTask::HideCharacter() {
    if (std::exchange(_isLeaving, true)) return _next.clear();  // the next one's task is done already
    _cloud.Show(*this, std::nullopt);
    // He may still be in the delay before he appears; then this keeps him from coming at all.
    _waiting.Kill();
    if (!_visitor) return LetNextCome();
    _waiting = Engine::Tweens()
                   .Delay(this, _TIME_DELAY_APPEAR_AND_HIDE, on<&MapObjectDailyTask::MoveAndHide>(this))
                   .Unscaled();
}

void MapObjectDailyTask::MoveAndHide() {
    const std::vector<Node> way = WayHome();
    const float time = float(way.size() - 1) * _CHARACTER_SPEED;
    _visitor->SetOut();
    _isOnWayHome = true;
    // The fade ends with the walk: 8 nodes take 7 * 0.3 = 2.1 seconds, so it starts after 0.9. For
    // a single tile the difference is -1.2, and it starts at once.
    _visitor->Fade({}, _TIME_FADE_UNFADE, std::max(time - _TIME_FADE_UNFADE, 0.f));
    _mover->Walk(way);
}

}  // namespace game
