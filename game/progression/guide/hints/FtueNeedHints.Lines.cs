namespace Quarnby;

// What the mentor says when the player leaves a window without having got on.
public sealed partial class FtueNeedHints
{
    private const float LineWaitMaxSeconds = 15;
    private const string LineOfficeResources = "ftue6_guide_office_resources",
        LineDriverVehicle = "ftue6_guide_driver_vehicle",
        LineDriverGarage = "ftue6_guide_driver_garage",
        DealerCamId = "DealershipIntro";
    private const string OfficeResourcesText =
        "Не хватает дерева и камня, шеф? Купи лицензии и добывай своими руками — участки на карте. Или просто купи на рынке в Хабе.";
    private const string DriverVehicleText =
        "Водителю нужны свои колёса, амиго, — твои-то заняты. Купи ещё машину в автосалоне, он есть на карте.";
    private const string DriverGarageText =
        "Водителю нужны свои колёса, амиго, а гараж-то полон. Купи там ещё место или продай то, что стоит без дела.";

    private (BuildingSlot Slot, BuildingData Data)? _officeBuild;
    private bool _isLinePending;

    private static bool IsMentorSpeaking => FtueSubtitles.Instance is { IsSpeaking: true };
    private static bool DriverNeedsVehicle => StaffManager.Instance is { DriverNeedsVehicle: true };

    private void OnBuildPanelOpened(BuildingSlot slot, BuildingData? data) =>
        _officeBuild = data is { buildingType: BuildingType.Office } ? (slot, data) : null;

    private void OnBuildPanelClosed()
    {
        if (_officeBuild is var (slot, data) && OfficeNeedsMaterials(slot, data))
            SpeakWhenQuiet(
                HintOfficeMaterials,
                () => BuildingPanelUI.Instance is not { IsOpen: true } && OfficeNeedsMaterials(slot, data),
                static () => FtueSubtitles.Speak(LineOfficeResources, OfficeResourcesText)
            );
        _officeBuild = null;
    }

    private void OnManagementClosed()
    {
        if (DriverNeedsVehicle)
            SpeakWhenQuiet(
                HintDriverVehicle,
                static () => ManagementPanelUI.Instance is not { IsOpen: true } && DriverNeedsVehicle,
                SpeakOfDriversVehicle
            );
    }

    private static bool OfficeNeedsMaterials(BuildingSlot slot, BuildingData data)
    {
        if (slot.Live is not { IsEmpty: true } || ResourceWarehouse.Instance is not { } warehouse)
            return false;
        return data.GetResourceRequirements()
            .Any(need => need.Key is ResourceType.Wood or ResourceType.Stone && !warehouse.HasResource(need.Key, need.Value));
    }

    private void SpeakWhenQuiet(string id, Func<bool> stillHolds, Action speak)
    {
        if (_isLinePending || !CanShow(id))
            return;
        _isLinePending = true;
        Run(AwaitQuiet(id, stillHolds, speak));
    }

    private IEnumerator<Wait> AwaitQuiet(string id, Func<bool> stillHolds, Action speak)
    {
        yield return Wait.Frame;
        for (var end = Time.RealNow + LineWaitMaxSeconds; IsMentorSpeaking && Time.RealNow < end; )
            yield return Wait.Frame;
        _isLinePending = false;
        if (!CanShow(id) || !stillHolds())
            yield break;
        Record(id);
        speak();
    }

    private static void SpeakOfDriversVehicle()
    {
        if (GarageManager.Instance is { HasFreeSpot: false })
            FtueSubtitles.Speak(LineDriverGarage, DriverGarageText);
        else
            SpeakAtDealership();
    }

    /// <summary>The camera isn't taken away from a window that the player has opened meanwhile.</summary>
    private static void SpeakAtDealership()
    {
        var shot = new FtueCutscene.Shot(DealerCamId, frameTarget: null, Guide?.DealershipPoint, cut: false);
        var isFilmed =
            Modal.Topmost is null
            && FtueCutscene.Instance is { IsPlaying: false } film
            && film.Play(shot, LineDriverVehicle, DriverVehicleText, onDone: null);
        if (!isFilmed)
            FtueSubtitles.Speak(LineDriverVehicle, DriverVehicleText);
    }
}
