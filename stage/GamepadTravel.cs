namespace Quarnby.Staging;

/// <summary>Walks and drives with nothing but a gamepad.</summary>
internal sealed class GamepadTravel(Stage stage) : TravelControls(stage)
{
    public override void Run(bool runs)
    {
        if (runs != IsRunning)
            Stage.Press(Key.GamepadLeftStick);
    }

    public override void UseDoor() => Stage.Press(Key.GamepadNorth);

    public override void Handbrake(bool isPulled) => Input.FeedKey(Key.GamepadSouth, isPulled);
}
