#pragma once

#include "location/objects/MapObjectBase.h"
#include "net/records/Amounts.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

class MapObjectTreasureLock;

// What is saved of a place where locked treasures appear.
struct MapObjectTreasureLockFieldData {
    Guid ContentGuid;  // of the treasure that is there

    static constexpr auto members() { return fields<&MapObjectTreasureLockFieldData::ContentGuid>; }
};

// A place where a locked treasure may appear by itself (LocationTreasureLockHandler). The treasure lies in it
// as a crop does in a field. The place itself is not seen.
class MapObjectTreasureLockField : public MapObjectBase {
public:
    bool IsCanGenerateTreasureLock() const { return !_content; }
    void GenerateTreasureLock();

    SavedState GetData() const override { return WriteData(_data); }
    void OnPointerDown(PointerEvent* pointer) override;
    void OnPointerUp(PointerEvent* pointer) override;
    void Bind(Binder& bind) override;

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectTreasureLockFieldData>(data); }
    void PostInit() override;
    void OnCollectProducts() override;

private:
    void SetContent(MapObjectBase* content);

    MapObjectTreasureLockFieldData _data;
    Ref<MapObjectBase> _content;
    Ref<SceneObject> _contentTransform;
};

// A treasure that wants to be paid for. A tap shows with what.
class MapObjectTreasureLock : public MapObjectBase {
public:
    ResourceAmountModel TreasureLockPrice() const;

    SavedState GetData() const override;
    void OnPointerDown(PointerEvent*) override { _wasOpen = bool(_tooltip); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnCollectProducts() override;
    void OnDispose() override { CloseTooltip(); }

private:
    void ShowTooltip();
    void CloseTooltip();
    void TryCompleteTreasure();

    TooltipRef _tooltip;
    bool _wasOpen = false;  // when the finger came down
};

}  // namespace game
