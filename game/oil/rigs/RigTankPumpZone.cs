namespace Quarnby;

/// <summary>Beside a rig's tank: pumps its crude into the tank of the vehicle that stands there.</summary>
public sealed class RigTankPumpZone : Component, IInteractionZoneTrigger
{
    public OilRigController? rig;

    /// <summary>A board in the world, shown while there is somebody to pump for.</summary>
    public Node? buttonRoot;
    public Button? pumpButton;
    public Label? pumpButtonText,
        statusText;
    public SoundSource? pumpAudio;

    /// <summary>Parts of vehicles with a tank. The vehicle that came first is served until all of it has left.</summary>
    private readonly List<Collider> _inside = [];

    private VehicleOilTank? _currentTank;
    private Collider? _trigger;
    private InteractionOffer? _pumpOffer;
    private bool _isPumping;
    private float _pumpAccumulator;
    private int _pumpedThisSession;
    private Shown<(int Rig, int Vehicle)> _shownAmounts;

    private static float UnitsPerSecond => GameBalanceConfig.Instance.rigTankPumpUnitsPerSecond;

    protected override void Created()
    {
        _trigger = Get<Collider>();
        if (_trigger is not null)
            _trigger.IsTrigger = true;
        rig ??= Node.GetInParents<OilRigController>();
        buttonRoot?.IsActive = false;
        Billboard.Ensure(buttonRoot, Billboard.Mode.LockYAxis);
        Listen(pumpButton?.Clicked, OnPumpClicked);
        Listen(LocalizationManager.OnLanguageChanged, ShowCaption);
        if (pumpAudio is null)
            pumpAudio = GameSfx.CreateLoop3D("tank_pump_loop", Node, 0.8f, 3, 25, playNow: false);
        else if (pumpAudio.Clip is null)
            (pumpAudio.Clip, pumpAudio.Loops) = (GameSfx.GetClip("tank_pump_loop"), true);
    }

    protected override void Activated()
    {
        _pumpOffer ??= new(this, InteractionSlot.Item, InteractionIcon.Transfer, OnPumpClicked);
        WhileActive.Offer(_pumpOffer);
    }

    protected override void Frame()
    {
        if (_inside.Count > 0 && _currentTank.Live is null)
            ServeWhoIsThere();
        if (_currentTank.Live is not { } tank || rig.Live is not { } source)
        {
            _pumpOffer!.Visible = false;
            return;
        }
        // The rig may get its tank while the vehicle stands here.
        buttonRoot.Live?.IsActive = source.TankBuilt;
        ShowAmounts(source, tank);
        _pumpOffer!.Visible = source.TankBuilt && InteractionOffers.IsLocalPlayerAt(_trigger, tank.Node.Root);
        if (_isPumping)
            Pump(source, tank);
    }

    protected override void Deactivated() => StopPumping();

    protected override void TriggerEntered(Collider other)
    {
        if (FindOilTank(other) is null)
            return;
        _inside.Add(other);
        ServeWhoIsThere();
    }

    protected override void TriggerLeft(Collider other)
    {
        if (_inside.Remove(other))
            ServeWhoIsThere();
    }

    public void OnPumpClicked()
    {
        if (_isPumping)
        {
            StopPumping();
            return;
        }
        if (_currentTank.Live is not { } tank || rig.Live is not { TankBuilt: true } source)
            return;
        var refusal =
            source.TankAmount < 1 ? Loc.GetOr("pump_rig_tank_empty", "Цистерна вышки пуста")
            : tank.IsFull ? Loc.GetOr("pump_vehicle_tank_full", "Цистерна машины полна")
            : !tank.CanAccept(ResourceType.Oil)
                ? Loc.GetOr("pump_vehicle_tank_other_product", "В цистерне другой продукт — сначала слейте его")
            : null;
        if (refusal is not null)
        {
            HudHintToastUI.Instance?.Show(refusal);
            return;
        }
        (_isPumping, _pumpAccumulator, _pumpedThisSession) = (true, 0, 0);
        if (pumpAudio.Live is { IsPlaying: false } loop)
            loop.Play();
        ShowCaption();
    }

    public void StopPumping()
    {
        if (!_isPumping)
            return;
        (_isPumping, _pumpAccumulator) = (false, 0);
        pumpAudio.Live?.Stop();
        ShowCaption();
        if (_pumpedThisSession < 1)
            return;
        _pumpedThisSession = 0;
        SaveManager.Instance?.QuickSave();
    }

    public static VehicleOilTank? FindOilTank(Collider collider) =>
        collider.Node.GetInParents<VehicleOilTank>() ?? collider.Node.Root.GetInChildren<VehicleOilTank>();

    private void ServeWhoIsThere()
    {
        _inside.RemoveAll(static part => part.IsDestroyed);
        var current = _currentTank.Live;
        if (current is null || !_inside.Exists(part => FindOilTank(part) == current))
        {
            StopPumping();
            _currentTank = _inside.Count > 0 ? FindOilTank(_inside[0]) : null;
        }
        if (_currentTank is null)
            buttonRoot.Live?.IsActive = false;
        _shownAmounts = default;
        ShowCaption();
    }

    private void Pump(OilRigController source, VehicleOilTank tank)
    {
        if (CanPump(source, tank))
        {
            _pumpAccumulator += UnitsPerSecond * Time.Delta;
            var whole = (int)_pumpAccumulator;
            if (whole < 1)
                return;
            _pumpAccumulator -= whole;
            _pumpedThisSession += tank.AddOil(source.TakeOilFromTank(Math.Min(whole, tank.FreeSpace)));
        }
        if (!CanPump(source, tank))
            StopPumping();
    }

    private static bool CanPump(OilRigController source, VehicleOilTank tank) =>
        source.TankAmount > 0 && !tank.IsFull && tank.CanAccept(ResourceType.Oil);

    private void ShowCaption()
    {
        var caption = _isPumping ? Loc.GetOr("pump_btn_stop", "Стоп") : Loc.GetOr("pump_btn_start", "Качать");
        pumpButtonText.Live?.Text = caption;
        _pumpOffer?.Text = caption;
    }

    private void ShowAmounts(OilRigController source, VehicleOilTank tank)
    {
        if (!_shownAmounts.Changes((source.TankAmount, tank.CurrentUnits)))
            return;
        statusText
            .Live
            ?.Text = Loc.GetOr(
                "pump_status_fmt",
                "Цистерна {0}/{1} → Бак {2}/{3}",
                source.TankAmount,
                source.TankCapacity,
                tank.CurrentUnits,
                tank.Capacity
            );
    }
}
