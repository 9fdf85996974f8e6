namespace Quarnby;

// Buttons that the driver presses.
public sealed partial class Veltra_Input
{
    private void ListenToCommands()
    {
        WhileActive.Listen(Veltra_InputManager.OnPressedLowBeamLights, SwitchLowBeam);
        WhileActive.Listen(Veltra_InputManager.OnPressedHighBeamLights, SwitchHighBeam);
        WhileActive.Listen(Veltra_InputManager.OnPressedLeftIndicatorLights, SwitchLeftIndicators);
        WhileActive.Listen(Veltra_InputManager.OnPressedRightIndicatorLights, SwitchRightIndicators);
        WhileActive.Listen(Veltra_InputManager.OnPressedIndicatorLights, SwitchAllIndicators);
        WhileActive.Listen(Veltra_InputManager.OnSteeringHelper, SwitchSteeringHelper);
        WhileActive.Listen(Veltra_InputManager.OnTractionHelper, SwitchTractionHelper);
        WhileActive.Listen(Veltra_InputManager.OnAngularDragHelper, SwitchAngularDragHelper);
        WhileActive.Listen(Veltra_InputManager.OnABS, SwitchABS);
        WhileActive.Listen(Veltra_InputManager.OnESP, SwitchESP);
        WhileActive.Listen(Veltra_InputManager.OnTCS, SwitchTCS);
        WhileActive.Listen(Veltra_InputManager.OnStartEngine, StartOrKillEngine);
        WhileActive.Listen(Veltra_InputManager.OnStopEngine, StopEngine);
        WhileActive.Listen(Veltra_InputManager.OnGearShiftedUp, ShiftUp);
        WhileActive.Listen(Veltra_InputManager.OnGearShiftedDown, ShiftDown);
        WhileActive.Listen(Veltra_InputManager.OnGearShiftedTo, ShiftTo);
        WhileActive.Listen(Veltra_InputManager.OnGearShiftedToN, ShiftToN);
        WhileActive.Listen(Veltra_InputManager.OnGearToggle, ChangeTransmission);
        WhileActive.Listen(Veltra_InputManager.OnAutomaticGear, Select);
        WhileActive.Listen(Veltra_InputManager.OnTrailerDetach, DetachTrailer);
        WhileActive.Listen(Veltra_InputManager.OnRecord, Record);
        WhileActive.Listen(Veltra_InputManager.OnReplay, Replay);
    }

    private Veltra_CarController? Driven => CarController is { } car && car.IsControllableByPlayer() ? car : null;
    private Veltra_Gearbox? ReadyGearbox => Driven?.Gearbox is { shiftingNow: false } gearbox ? gearbox : null;

    private void SwitchLowBeam()
    {
        if (Driven?.Lights is not { } lights)
            return;
        Tell("Switched Low Beam Lights To ", lights.lowBeamHeadlights = !lights.lowBeamHeadlights);
        CarController?.Audio?.PressLampSwitch();
    }

    private void SwitchHighBeam()
    {
        if (Driven?.Lights is not { } lights)
            return;
        Tell("Switched High Beam Lights To ", lights.highBeamHeadlights = !lights.highBeamHeadlights);
        CarController?.Audio?.PressLampSwitch();
    }

    private void SwitchLeftIndicators()
    {
        if (Driven?.Lights is { } lights)
            Tell("Switched Left Indicators To ", lights.indicatorsLeft = !lights.indicatorsLeft);
    }

    private void SwitchRightIndicators()
    {
        if (Driven?.Lights is { } lights)
            Tell("Switched Right Indicators To ", lights.indicatorsRight = !lights.indicatorsRight);
    }

    private void SwitchAllIndicators()
    {
        if (Driven?.Lights is { } lights)
            Tell("Switched All Indicators To ", lights.indicatorsAll = !lights.indicatorsAll);
    }

    private void SwitchSteeringHelper()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched Steering Helper To ", aids.steeringHelper = !aids.steeringHelper);
    }

    private void SwitchTractionHelper()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched Traction Helper To ", aids.tractionHelper = !aids.tractionHelper);
    }

    private void SwitchAngularDragHelper()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched Angular Drag Helper To ", aids.angularDragHelper = !aids.angularDragHelper);
    }

    private void SwitchABS()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched ABS To ", aids.ABS = !aids.ABS);
    }

    private void SwitchESP()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched ESP To ", aids.ESP = !aids.ESP);
    }

    private void SwitchTCS()
    {
        if (Driven?.Stability is { } aids)
            Tell("Switched TCS To ", aids.TCS = !aids.TCS);
    }

    private void StartOrKillEngine()
    {
        if (Driven?.Engine is not { } engine)
            return;
        Tell(engine.engineRunning ? "Killing Engine" : "Starting Engine");
        if (engine.engineRunning)
            engine.engineRunning = false;
        else
            engine.StartEngine();
    }

    /// <summary>The engine's key lies beside the pedals: who has touched it would think that the vehicle is broken.</summary>
    private void StartEngineToDrive()
    {
        if (
            Driven is { Engine: { engineRunning: false } engine } car
            && car.OtherAddonsManager?.FuelTank is not { CurrentFuelLiters: <= 0 }
        )
            engine.StartEngine();
    }

    private void StopEngine()
    {
        if (Driven?.Engine is not { } engine)
            return;
        engine.StopEngine();
        Tell("Stopped Engine");
    }

    private void ShiftUp()
    {
        if (ReadyGearbox is not { } gearbox)
            return;
        gearbox.ShiftUp();
        Tell("Shifted Up");
    }

    private void ShiftDown()
    {
        if (ReadyGearbox is not { } gearbox)
            return;
        gearbox.ShiftDown();
        Tell("Shifted Down");
    }

    private void ShiftTo(int gear)
    {
        if (ReadyGearbox is not { } gearbox)
            return;
        gearbox.ShiftToGear(gear);
        Tell("Shifted To: ", gear);
    }

    private void ShiftToN()
    {
        if (ReadyGearbox is not { } gearbox)
            return;
        gearbox.ShiftToN();
        Tell(gearbox.currentGearState == GearState.Neutral ? "Shifted To N" : "Shifted From N");
    }

    private void ChangeTransmission(TransmissionType type)
    {
        if (Driven?.Gearbox is not { } gearbox)
            return;
        gearbox.transmissionType = type;
        Tell("Automatic Gearbox = ", type);
    }

    private void Select(SemiAutomaticDNRPGear selector)
    {
        if (Driven?.Gearbox is not { } gearbox)
            return;
        gearbox.transmissionType = TransmissionType.Automatic_DNRP;
        gearbox.automaticGearSelector = selector;
        Tell("Automatic Gearbox = ", selector);
    }

    private void DetachTrailer()
    {
        if (Driven?.ConnectedTrailer is not { } trailer)
            return;
        trailer.DetachTrailer();
        Tell("Trailer Detached");
    }

    private void Record()
    {
        if (Driven?.OtherAddonsManager?.Recorder is not { } recorder)
            return;
        recorder.Record();
        Tell(recorder.mode == Veltra_Recorder.RecorderMode.Record ? "Recording Started" : "Recording Stopped");
    }

    private void Replay()
    {
        if (Driven?.OtherAddonsManager?.Recorder is not { } recorder)
            return;
        recorder.Play();
        Tell(recorder.mode == Veltra_Recorder.RecorderMode.Play ? "Replaying Started" : "Replaying Stopped");
    }

    private static void Tell(string text, object? state = null)
    {
        if (VeltraSettings is { useInputDebugger: true })
            Veltra_Events.Event_OnVeltraUIInformer(text + state);
    }
}
