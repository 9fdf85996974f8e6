namespace Quarnby.Staging;

/// <summary>What the stage walks and drives with: the gamepad's sticks and triggers, and keys for the rest.</summary>
internal class TravelControls(Stage stage)
{
    protected Stage Stage { get; } = stage;

    protected static bool IsRunning => Scenes.FindTagged("Player")!.Get<CharacterInputs>()!.sprint;

    /// <summary>Right and forward.</summary>
    public virtual void Walk(Vector2 way)
    {
        Input.FeedAxis(InputAxis.GamepadLeftX, way.X);
        Input.FeedAxis(InputAxis.GamepadLeftY, way.Y);
    }

    public virtual void Run(bool runs) => Input.FeedKey(Key.LeftShift, runs);

    public virtual void UseDoor() => Stage.Press(Key.F);

    public virtual void Steer(float right) => Input.FeedAxis(InputAxis.GamepadLeftX, right);

    public virtual void Pedals(float throttle, float brake)
    {
        Input.FeedAxis(InputAxis.GamepadRightTrigger, throttle);
        Input.FeedAxis(InputAxis.GamepadLeftTrigger, brake);
    }

    public virtual void Handbrake(bool isPulled) => Input.FeedKey(Key.Space, isPulled);
}
