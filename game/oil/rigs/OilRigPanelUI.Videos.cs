namespace Quarnby;

// What a watched video gives: a serviced rig, or the orders for a run.
public sealed partial class OilRigPanelUI
{
    public RewardedButtonUI adRepairButton = null!;
    public RewardedButtonUI adOrdersButton = null!;

    private bool? _serviceMode;

    /// <summary>The rig on show when the video was asked for; the reward goes there.</summary>
    private OilRigController? _serviceRig;

    private void PrepareVideos()
    {
        adRepairButton.Bind(OnAdServiceReward, null);
        adOrdersButton.Bind(OnAdOrdersReward, null);
        ApplyServiceMode();
    }

    /// <summary>Never while a video runs, for its reward must be the promised one.</summary>
    private void ApplyServiceMode()
    {
        if (adRepairButton is not { IsRequestPending: false } button || _serviceMode == RigServiceAdOffer.ServiceEnabled)
            return;
        _serviceMode = RigServiceAdOffer.ServiceEnabled;
        if (_serviceMode == true)
            button.Configure(RewardedPointId.RigService, "ad_btn_rig_service_both", "Ремонт + бак (реклама)");
        else
        {
            button.SetLabelOverride(null);
            button.Configure(RewardedPointId.RigRepair, "ad_btn_free_repair", "Бесплатно (реклама)");
        }
    }

    private void RefreshServiceButton(OilRigController rig)
    {
        ApplyServiceMode();
        if (!adRepairButton.IsRequestPending)
            _serviceRig = rig;
        var need =
            !FtueGated(true) || !RigServiceAdOffer.IsOwnRig(rig) ? 0
            : _serviceMode == true ? RigServiceAdOffer.GetNeed(rig)
            : rig.NeedsRepair ? 1
            : 0;
        if (_serviceMode == true && need > 0)
            adRepairButton.SetLabelOverride(RigServiceAdOffer.RigButtonLabel(need), RigServiceAdOffer.RigButtonVipLabel(need));
        adRepairButton.SetHostVisible(need > 0);
    }

    private void OnAdServiceReward()
    {
        var rig = _serviceRig.Live ?? Rig;
        _serviceRig = Rig;
        var result = new RigServiceAdOffer.Result();
        string? message = null;
        try
        {
            message = ServiceForVideo(rig, result);
        }
        catch (Exception failure)
        {
            Log.Error("[OilRigPanelUI] Награда за рекламу («Сервис» вышки): ошибка — " + failure.Message, this);
            Log.Exception(failure, this);
        }
        if (result.rigs == 0)
            RigServiceAdOffer.Refund(adRepairButton.pointId);
        try
        {
            if (result.rigs > 0)
                SaveManager.Instance?.QuickSave();
            NotifyService(message);
            RefreshUI();
            RefreshFtuePulse();
        }
        catch (Exception failure)
        {
            Log.Error("[OilRigPanelUI] «Сервис» вышки: награда выдана, ошибка сохранения / перерисовки — " + failure.Message, this);
        }
    }

    private string ServiceForVideo(OilRigController? rig, RigServiceAdOffer.Result result)
    {
        if (rig is null || !RigServiceAdOffer.IsOwnRig(rig))
            return RigServiceAdOffer.NothingToServiceText();
        if (adRepairButton.pointId == RewardedPointId.RigRepair)
        {
            if (!rig.ServiceFree(repair: true, 0, out var repaired, out _) || !repaired)
                return RigServiceAdOffer.NothingToServiceText();
            (result.rigs, result.repaired) = (1, 1);
            return Loc.GetOr("ad_rig_repaired", "Вышка отремонтирована — бесплатно!");
        }
        if (!RigServiceAdOffer.ServiceOne(rig, result))
            return RigServiceAdOffer.NothingToServiceText();
        RigServiceAdOffer.Track(RigServiceAdOffer.SourceRigPanel, result);
        return RigServiceAdOffer.RigResultText(result);
    }

    private void OnAdOrdersReward()
    {
        var cost = StaffManager.Instance?.GetDeliveryOrdersCost() ?? 0;
        if (cost <= 0 || ContractManager.Instance is not { } contracts)
        {
            // The run costs nothing any more, so the video was watched for nothing.
            RewardedPointsManager.RefundUse(RewardedPointId.DriverOrders);
            return;
        }
        contracts.AddOrders(cost);
        ShowNotification(Loc.GetOr("ad_orders_granted", "+{0} орд. — можно отправлять рейс!", cost));
        SaveManager.Instance?.QuickSave();
        RefreshUI();
    }

    /// <summary>The panel may have been closed while the video ran.</summary>
    private void NotifyService(string? message)
    {
        if (string.IsNullOrEmpty(message))
            return;
        if (IsOpen)
            ShowNotification(message);
        else
            HudHintToastUI.Instance?.Show(message);
    }
}
