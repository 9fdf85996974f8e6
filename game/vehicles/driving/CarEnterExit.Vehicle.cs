namespace Quarnby;

// The vehicle itself: awake while it is driven, held and asleep otherwise.
public sealed partial class CarEnterExit
{
    private const float EmptyTankLiters = 0.5f;

    private readonly Veltra_Inputs _nothing = new();
    private readonly Veltra_Inputs _fullBrake = new() { brakeInput = 1, handbrakeInput = 1 };
    private Routine? _poweringDown;

    /// <summary>Somebody else than the driver holds the vehicle on its brakes.</summary>
    public bool IsExternalBrakeHeld { get; private set; }

    /// <summary>Holds the driven vehicle on full brake, or lets it go.</summary>
    public void SetExternalBrakeHold(bool hold)
    {
        if (hold == IsExternalBrakeHeld)
            return;
        var inputs = _isInCar && carController.Live is { canControl: true } car ? car.Inputs : null;
        if (hold && inputs is null)
            return;
        IsExternalBrakeHeld = hold;
        if (hold)
        {
            inputs!.OverrideInputs(_fullBrake);
            // Else the brake would engage reverse at a standstill and drive backward.
            inputs.overrideExternalInputs = true;
        }
        else if (inputs is not null)
            Release(inputs);
    }

    private void WakeVehicle(Veltra_CarController car)
    {
        _poweringDown?.Stop();
        if (car.Inputs is { } inputs)
            Release(inputs);
        VeltraDrivetrainSleeper.SetDrivetrainActive(car, true);
        TrailerHitchLayerGuard.EnsureVehicle(car);
        (car.IsEnabled, car.canControl) = (true, true);
        if (car.Engine is { engineRunning: false } engine)
            engine.StartEngine();
        Get<TrafficParticipantAdapter>()?.IsEnabled = true;
    }

    /// <summary>Brakes first, then lets everything come to rest.</summary>
    private IEnumerator<Wait> PowerDown()
    {
        if (carController.Live is not { } car)
            yield break;
        car.canControl = false;
        car.Inputs?.OverrideInputs(_fullBrake);
        yield return Wait.Seconds(0.3f);
        car.Inputs?.OverrideInputs(_nothing);
        car.Engine?.StopEngine();
        car.IsEnabled = false;
        yield return Wait.Seconds(0.2f);
        Park();
    }

    private void Park()
    {
        if (carController.Live is not { } car)
            return;
        (car.canControl, car.IsEnabled) = (false, false);
        // The garage holds the inputs of vehicles that it put to sleep.
        if (!car.externalControl)
            car.Inputs?.DisableOverrideInputs();
        VeltraDrivetrainSleeper.SetDrivetrainActive(car, false);
        Get<TrafficParticipantAdapter>()?.IsEnabled = false;
    }

    private static void Release(Veltra_Input inputs)
    {
        inputs.DisableOverrideInputs();
        inputs.overrideExternalInputs = false;
        inputs.ResetInputs();
    }

    private void WarnAboutFuel()
    {
        if (NewsFeedManager.Instance is not { } news || Node.GetInChildren<Veltra_FuelTank>(evenInactive: true) is not { } tank)
            return;
        if (tank.currentFuel <= EmptyTankLiters)
        {
            GameSfx.Play3D("fuel_empty", Node.Position, 1, 3, 25, minInterval: 2);
            news.Post(
                NewsCategory.Self,
                NewsImportance.High,
                Loc.GetOr("fuel_warn_empty_title", "Бак пуст!"),
                Loc.GetOr("fuel_warn_empty_body", "Машина не поедет. Купите канистру в терминале заправки и залейте через лючок бака."),
                "crisis"
            );
        }
        else if (tank.currentFuel <= lowFuelWarnLiters)
        {
            news.Post(
                NewsCategory.Self,
                NewsImportance.Normal,
                Loc.GetOr("fuel_warn_low_title", "Мало топлива"),
                Loc.GetOr("fuel_warn_low_body", "В баке {0:0.#} л — дотяните до заправки.", tank.currentFuel),
                "crisis"
            );
        }
    }

    private void TurnRadioOn()
    {
        if (Get<VehicleRadio>() is not { } radio)
            return;
        radio.Welcome();
        DrivingScene.Current.Radio?.Show(radio);
    }

    private void LeaveRadioOn()
    {
        Get<VehicleRadio>()?.SetOutside();
        DrivingScene.Current.Radio?.Hide();
    }
}
