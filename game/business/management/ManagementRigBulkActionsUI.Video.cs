/*
 * Offers servicing of rigs in return for a video and hands out the reward. RefreshServiceAll runs
 * RigServiceAdOffer.ServiceAll with apply off to fill _plan, from which the button gets its label
 * and visibility. After the video, OnServiceAllReward runs it with apply on and a fresh result,
 * then saves, shows the text and redraws.
 */
namespace Quarnby;

// All rigs in need are serviced for a video.
public sealed partial class ManagementRigBulkActionsUI
{
    public RewardedButtonUI serviceAllButton = null!;

    /// <summary>
    /// Working list for both the preview and the real run.
    /// </summary>
    private readonly List<OilRigController> _serviceBuffer = new(16);
    private readonly RigServiceAdOffer.Result _plan = new();
    private Shown<(int, int, int, bool)> _shownPlan;

    public void OnServiceAllReward()
    {
        var result = new RigServiceAdOffer.Result();
        var text = ServiceAll(result);
        try
        {
            // Kept apart from the servicing: a failure from here on is logged and the reward
            // stands, with no refund.
            SaveIfAny(result.rigs);
            ManagementFeedback.Toast(text);
            // The widget may be gone by the time the reward arrives.
            if (!IsDestroyed)
                ForceRefresh();
        }
        catch (Exception failure)
        {
            Log.Error($"[ManagementRigBulkActionsUI] «Обслужить все»: награда выдана, ошибка сохранения / перерисовки — {failure.Message}");
        }
    }

    /// <summary>A video that brought nothing doesn't count against the day's limit.</summary>
    private string? ServiceAll(RigServiceAdOffer.Result result)
    {
        try
        {
            // Works on OilRigController.All, not on the _rigs shown in the preview.
            RigServiceAdOffer.ServiceAll(OilRigController.All, _serviceBuffer, apply: true, result);
            if (result.rigs == 0)
                return RigServiceAdOffer.NothingToServiceText();
            RigServiceAdOffer.Track(RigServiceAdOffer.SourceOffice, result);
            return RigServiceAdOffer.ServiceAllResultText(result);
        }
        catch (Exception failure)
        {
            Log.Error($"[ManagementRigBulkActionsUI] Награда за рекламу («Обслужить все»): ошибка — {failure.Message}");
            return null;
        }
        finally
        {
            // Runs after the early return and after an exception too. The count decides: a failure
            // after some rigs were serviced gives no refund.
            if (result.rigs == 0)
                RigServiceAdOffer.Refund(RewardedPointId.RigServiceAll);
        }
    }

    private void RefreshServiceAll()
    {
        // A cleared plan has no rigs, so the button hides whenever the conditions below don't
        // hold.
        _plan.Clear();
        if (_hasLandman && !FtueGates.IsActive && RigServiceAdOffer.ServiceAllEnabled)
            RigServiceAdOffer.ServiceAll(_rigs, _serviceBuffer, apply: false, _plan);
        if (_plan.rigs > 0 && _shownPlan.Changes((_plan.rigs, _plan.needy, _plan.value, _plan.capped)))
            serviceAllButton.SetLabelOverride(
                RigServiceAdOffer.ServiceAllButtonLabel(_plan),
                RigServiceAdOffer.ServiceAllButtonVipLabel(_plan)
            );
        serviceAllButton.SetHostVisible(_plan.rigs > 0);
    }
}
