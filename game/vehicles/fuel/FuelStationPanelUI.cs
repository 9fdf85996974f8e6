namespace Quarnby;

/// <summary>
/// The window of all fuel stations: fuel for the vehicle at the pump, and canisters. What is paid for flows into the tank
/// within a few seconds, while the window is away.
/// </summary>
public sealed partial class FuelStationPanelUI : WindowPanel
{
    /// <summary>1 pays with gasoline of the player's own warehouse.</summary>
    public const string PayWithGasolinePrefsKey = "fuelstation_pay_gasoline";

    /// <summary>The tank, the litres and what they cost in money.</summary>
    public static Signal<Veltra_FuelTank, float, int> OnRefueled { get; } = new();
    public static Signal OnRefuelStarted { get; } = new();

    /// <summary>Follows each start, whatever happens on the way.</summary>
    public static Signal OnRefuelFinished { get; } = new();
    public static Signal<FuelCanister> OnCanisterBought { get; } = new();

    /// <summary>What is bought.</summary>
    public Label litersText = null!;
    public Label tankText = null!;
    public Label priceText = null!;
    public Button minusButton = null!;
    public Button plusButton = null!;
    public Button refuelButton = null!;
    public Button fullTankButton = null!;
    public Button fuelSourceButton = null!;
    public Button businessButton = null!;
    public Button canisterButton = null!;
    public Label fullTankButtonLabel = null!;
    public Label fuelSourceLabel = null!;
    public Label canisterButtonLabel = null!;

    /// <summary>What is in the tank, and behind it what will be.</summary>
    public Image tankBar = null!;
    public Image selectionBar = null!;
    public Color notEnoughColor = Theme.CannotPay;

    private Veltra_FuelTank? _currentTank;

    public Button cancelButton => closeButton;
    public Button RefuelButtonRef => refuelButton;
    public Button FullTankButtonRef => fullTankButton;
    public Button CanisterButtonRef => canisterButton;
    public Button BusinessButtonRef => businessButton;

    private Veltra_FuelTank? Tank => _currentTank.Live;

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        s_lastCanisterBuyFrame = -1;
    }

    protected override void Prepare()
    {
        Listen(minusButton.Clicked, () => Step(-stepLiters));
        Listen(plusButton.Clicked, () => Step(stepLiters));
        Listen(refuelButton.Clicked, RefuelClicked);
        Listen(fullTankButton.Clicked, FullTankClicked);
        Listen(fuelSourceButton.Clicked, FuelSourceClicked);
        Listen(businessButton.Clicked, BusinessClicked);
        Listen(canisterButton.Clicked, CanisterClicked);
        _minusGrip = minusButton.Add<ButtonGrip>();
        _plusGrip = plusButton.Add<ButtonGrip>();
    }

    protected override void Frame()
    {
        if (IsOpen && Tank is not null)
            RepeatHeldStep();
    }

    protected override void Deactivated()
    {
        Close();
        FinishRefuel();
    }

    protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, MoneyChanged);

    public void Open(Veltra_FuelTank? tank)
    {
        if (IsRefueling || tank.Live is not { } served)
            return;
        Show(served);
        _payWithGasoline = WarehouseModeAvailable && Prefs.GetInt(PayWithGasolinePrefsKey, 0) == 1;
        RecalculateMaxFill();
        RefreshView();
        StartKeysAt(fullTankButton.IsInteractable ? fullTankButton : null);
    }

    /// <summary>For someone on foot, who can only buy a canister.</summary>
    public void OpenForPedestrian()
    {
        if (IsRefueling)
            return;
        Show(null);
        RefreshView();
        StartKeysAt(canisterButton);
    }

    public void SetTank(Veltra_FuelTank? tank)
    {
        if (!IsRefueling)
            _currentTank = tank;
    }

    public override void Close()
    {
        _currentTank = null;
        _selectedLiters = 0;
        _maxCanFill = 0;
        base.Close();
    }

    private void Show(Veltra_FuelTank? tank)
    {
        Close();
        _currentTank = tank;
        ShowWindow();
    }

    private void MoneyChanged(int money) => RefreshView();
}
