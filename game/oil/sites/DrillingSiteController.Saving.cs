/*
 * Turns a site into a save record and back. LoadFromSave restores the fields first, because the
 * rig and the visuals made afterwards read them. It raises none of the site's signals and grants
 * no experience.
 */
namespace Quarnby;

public sealed partial class DrillingSiteController
{
    /// <summary>What was built or is going on stands there again, with its rig under the id that it had.</summary>
    public void LoadFromSave(DrillingSiteSaveData? record)
    {
        if (record is null)
            return;
        State = (DrillingSiteState)Math.Clamp(record.state, (int)DrillingSiteState.Empty, (int)DrillingSiteState.Built);
        ScoutedOilPotential = Sound(record.scoutedOilPotential);
        // Set directly, since BeginProcessing would start the work again from 0.
        _progressTimer = Sound(record.progressTimer);
        _chosenPocketIndex = record.chosenPocketIndex;
        _owesScan = record.isScanning;
        // A build that stands still would never end.
        IsProcessing = State == DrillingSiteState.Building || (State == DrillingSiteState.Empty && record.isProcessing);
        if (State > DrillingSiteState.Empty)
            _isPocketLayoutReady = true;
        // A rig that already stands is kept, so loading twice doesn't put up a second one.
        if (State == DrillingSiteState.Built && SpawnedRig.Live is null)
            SpawnOilRig(record.spawnedRigId);
        UpdateVisuals();
        ShowProgressBar(IsProcessing);
    }

    /// <summary>
    /// A scan not yet paid back is saved as one again, so the refund isn't lost.
    /// </summary>
    public DrillingSiteSaveData GetSaveData() =>
        new()
        {
            siteId = siteId,
            state = (int)State,
            scoutedOilPotential = ScoutedOilPotential,
            progressTimer = _progressTimer,
            isProcessing = IsProcessing,
            chosenPocketIndex = _chosenPocketIndex,
            spawnedRigId = SpawnedRig.Live?.Get<OilRigIdentity>()?.RigId,
            isScanning = IsScanning || _owesScan,
        };

    /// <summary>
    /// NaN, infinities and negative numbers become 0.
    /// </summary>
    private static float Sound(float saved) => float.IsFinite(saved) ? Math.Max(0, saved) : 0;
}
