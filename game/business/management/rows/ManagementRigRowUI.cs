namespace Quarnby;

/// <summary>A rig's state, and what a landman can do there.</summary>
public sealed partial class ManagementRigRowUI : ManagementRowUI
{
    private const float WornCondition = 0.3f,
        MinutesFromSeconds = 90;

    public Label rigNameText = null!,
        statusText = null!,
        barrelsText = null!;
    public Label? detailsText;
    public Image? statusIcon,
        barrelsFill,
        productionFill;
    public Slider? productionSlider;
    public Color runningColor = new(0, 1, 0),
        stoppedColor = new(1, 0.92156863f, 0.015686275f),
        brokenColor = new(1, 0, 0),
        goodColor = new(0.42f, 0.6f, 0.31f),
        warnColor = new(0.95f, 0.65f, 0.2f);

    public OilRigController? Rig { get; private set; }

    private string? _rigId;
    private float _fuelPackLiters;
    private int _pricePerLiter = 1;
    private ShownValues _shown;

    protected override void Prepare()
    {
        Listen(toggleButton.Clicked, () => Act(OnToggleClicked));
        Listen(buyFuelButton.Clicked, () => Act(OnBuyFuelClicked));
        Listen(repairButton.Clicked, () => Act(OnRepairClicked));
        Listen(sendToWarehouseButton.Clicked, () => Act(OnSendToWarehouseClicked));
    }

    public void Setup(OilRigController rig, bool canRemoteControl, float fuelPackLiters, int pricePerLiter)
    {
        Rig = rig;
        CanRemoteControl = canRemoteControl;
        _fuelPackLiters = fuelPackLiters;
        _pricePerLiter = Math.Max(1, pricePerLiter);
        _rigId = RigRemoteActions.RigId(rig);
        rigNameText.Text = RigNames.Display(_rigId);
        ResetShownCache();
        Refresh();
    }

    public void ResetShownCache() => (_shown, _sendCountdown) = (default, 0);

    public override void Refresh()
    {
        if (Rig.Live is not { } rig)
            return;
        if (!v4Layout)
        {
            RefreshCompact(rig);
            return;
        }
        ShowStatus(rig.Status);
        ShowDetails(rig);
        ShowMeters(rig);
        ShowToggle(rig);
        ShowRefuel(rig);
        ShowRepair(rig);
        ShowSendWhenDue(rig);
    }

    private void ShowStatus(RigStatus status)
    {
        if (!_shown.Status.Changes(status))
            return;
        var (text, color) = status switch
        {
            RigStatus.Broken => (Loc.Get("staff_rig_broken"), brokenColor),
            RigStatus.NoFuel => (Loc.Get("staff_rig_no_fuel"), stoppedColor),
            RigStatus.PadFull => (Loc.GetOr("mgmt_rig_status_pad_full", "Площадка полна — ждёт рейса"), stoppedColor),
            RigStatus.Running => (Loc.Get("staff_rig_running"), runningColor),
            _ => (Loc.Get("staff_rig_stopped"), stoppedColor),
        };
        statusText.Show(text, color);
        statusIcon?.Color = color;
    }

    private void ShowDetails(OilRigController rig)
    {
        var (tier, seconds) = (rig.RigTier, rig.CurrentProductionInterval);
        if (_shown.Details.Changes((tier, Maths.Round(seconds * 10))))
            detailsText.Show(
                seconds < MinutesFromSeconds
                    ? Loc.GetOr("mgmt_rig_details_sec", "Ур. {0} · бочка за {1} с", tier, Maths.Round(seconds))
                    : Loc.GetOr("mgmt_rig_details_min", "Ур. {0} · бочка за {1} мин", tier, $"{seconds / 60:0.#}")
            );
    }

    private void ShowMeters(OilRigController rig)
    {
        var (liters, tank) = ((int)rig.CurrentFuel, Maths.Round(rig.MaxFuel));
        SetMeter(fuelFill, rig.FuelNormalized, rig.FuelNormalized < LowFuel ? warnColor : fuelColor);
        if (_shown.Fuel.Changes((liters, tank)))
            fuelText.Text = Loc.GetOr("mgmt_rig_fuel_value", "Топливо {0} / {1} л", liters, tank);

        var condition = rig.ConditionNormalized;
        SetMeter(conditionFill, condition, ConditionColor(condition));
        if (_shown.Condition.Changes(Percent(condition)))
            conditionText.Text = Loc.GetOr("mgmt_rig_condition_value", "Состояние {0}%", Percent(condition));

        var (barrels, places) = (rig.BarrelsAround, rig.maxBarrelsAround);
        SetMeter(barrelsFill, ShareOf(barrels, places), rig.IsStorageFull ? warnColor : goodColor);
        if (_shown.Barrels.Changes((barrels, places)))
            barrelsText.Text = Loc.GetOr("mgmt_rig_barrels_value", "Бочки {0} / {1}", barrels, places);

        productionFill?.FillAmount = rig.IsRunning ? rig.ProductionProgress01 : 0;
        ShowSliders(rig);
    }

    private void ShowSliders(OilRigController rig)
    {
        fuelSlider?.Value = rig.FuelNormalized;
        productionSlider?.Value = rig.ProductionProgress01;
    }

    private Color ConditionColor(float condition) =>
        condition switch
        {
            <= 0 => brokenColor,
            < WornCondition => warnColor,
            _ => goodColor,
        };

    private struct ShownValues
    {
        public Shown<RigStatus> Status;
        public Shown<int> Condition;
        public Shown<(int, int)> Details,
            Fuel,
            Barrels;
        public Shown<(bool, RigStatus)> Toggle;
        public Shown<(int, Look)> Refuel;
        public Shown<(bool, int, Look)> Repair;
        public Shown<SendOffer> Send;
    }
}
