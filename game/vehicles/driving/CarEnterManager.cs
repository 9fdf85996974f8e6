namespace Quarnby;

/// <summary>Owns the two buttons for getting into and out of vehicles, and knows which vehicle the player stands at.</summary>
public sealed class CarEnterManager : Manager<CarEnterManager>
{
    /// <summary>
    /// Seconds for which E keeps its other meaning, so that a hurried second press doesn't end in the street; nor does one a moment before
    /// the bay is reached.
    /// </summary>
    private const double KeepsMeaning = 1;

    /// <summary>km/h from which on a driver is on his way to something.</summary>
    private const float Drives = 3;

    /// <summary>Metres from the seat.</summary>
    private const float AtDoor = 3.2f;

    public Button? enterButton,
        exitButton;
    public string enterButtonName = "EnterCarButton",
        exitButtonName = "ExitCarButton";

    private readonly List<CarEnterExit> _near = [];
    private double _lastOtherMeaning;
    private bool _isWindowOpen;

    public Button? ExitButton => exitButton.Live;

    /// <summary>The vehicle that the button gets the player into: of several the one they came to last.</summary>
    public CarEnterExit? CurrentTargetCar => _near.Count > 0 ? _near[^1] : null;

    protected override void Created()
    {
        enterButton ??= FindButton(enterButtonName, "входа");
        exitButton ??= FindButton(exitButtonName, "выхода");
        Listen(enterButton?.Clicked, OnEnterButtonClicked);
        Listen(exitButton?.Clicked, static () => CarEnterExit.CurrentDrivenCar?.ExitCar());
        ShowButton(false);
        ShowExitButton(false);
    }

    protected override void Started() => Listen(StaffManager.Instance?.OnStaffListChanged, Offer);

    protected override void Frame()
    {
        HoldBehindWindows();
        if (
            InteractionUI.Instance?.rootPanel is { IsActive: true }
            || CarEnterExit.CurrentDrivenCar?.carController.Live is { absoluteSpeed: > Drives }
        )
            _lastOtherMeaning = Time.RealNow;
        if (!Input.IsHeldBack && FistFighter.Local is not { IsLocked: true } && WasDoorKeyPressed())
            UseDoor();
    }

    public void RegisterCarNearby(CarEnterExit car)
    {
        if (!_near.Contains(car))
            _near.Add(car);
        Offer();
    }

    public void UnregisterCarNearby(CarEnterExit car)
    {
        if (_near.Remove(car))
            Offer();
    }

    public void ShowButton(bool show) => enterButton.Live?.Node.IsActive = show;

    public void HideButton() => ShowButton(false);

    public void ShowExitButton(bool show) => exitButton.Live?.Node.IsActive = show;

    public void OnEnterButtonClicked()
    {
        if (CurrentTargetCar is { } car)
            car.EnterCar();
        else
            Log.Warning("[CarEnterManager] Нет целевой машины для входа!");
    }

    /// <summary>Not the vehicle of a hired driver. The keys still tell whose it is.</summary>
    private void Offer() => ShowButton(CurrentTargetCar is { } car && StaffManager.Instance?.GetDriverOfVehicle(car.Node) is null);

    /// <summary>E belongs to what can be done here; only at the door, and where there is nothing else, does it open that as well.</summary>
    private bool WasDoorKeyPressed() =>
        Input.WasPressed(Key.F)
        || Input.WasPressed(Key.GamepadNorth)
        || (Input.WasPressed(Key.E) && Time.RealNow > _lastOtherMeaning + KeepsMeaning && IsAtDoor);

    private bool IsAtDoor =>
        CarEnterExit.CurrentDrivenCar is not null
        || (
            CurrentTargetCar?.seatPoint.Live is { } seat
            && LocalPlayerRig.PlayerTransform is { } player
            && Maths.FlatDistance(seat.Position, player.Position) < AtDoor
        );

    /// <summary>The keys work also while something hides the buttons.</summary>
    private void UseDoor()
    {
        var driven = CarEnterExit.CurrentDrivenCar;
        if ((driven is null ? enterButton : exitButton).Live is { IsUsable: true } button)
            button.Press(Key.F);
        else if (driven is not null)
            driven.ExitCar();
        else
            CurrentTargetCar?.EnterCar();
    }

    /// <summary>Nobody rolls on while they read.</summary>
    private void HoldBehindWindows()
    {
        if (Input.IsHeldBack == _isWindowOpen)
            return;
        _isWindowOpen = !_isWindowOpen;
        CarEnterExit.CurrentDrivenCar?.SetExternalBrakeHold(_isWindowOpen);
    }

    private Button? FindButton(string name, string purpose)
    {
        var found = Scenes.Find<Button>(evenInactive: true, b => b.Node.Name.Contains(name, StringComparison.Ordinal));
        if (found is null)
            Log.Warning($"[CarEnterManager] Кнопка {purpose} '{name}' не найдена!");
        return found;
    }
}
