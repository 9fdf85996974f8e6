namespace Quarnby.Staging;

/// <summary>Walks and drives with two thumbs. A pedal or an arrow is held or not, so a share of it is made by tapping.</summary>
internal sealed class TouchTravel(Stage stage) : TravelControls(stage)
{
    private const int LeftThumb = 1,
        RightThumb = 2;
    private const float CloseEnough = 0.04f;

    private readonly Dictionary<int, (string Control, Vector2 Pixel)> _thumbs = [];

    public override void Walk(Vector2 way) => Hold(LeftThumb, way == Vector2.Zero ? null : "WalkStick", way);

    public override void Run(bool runs)
    {
        if (runs != IsRunning)
            Stage.Touch("Sprint");
    }

    public override void UseDoor() => Stage.Touch(CarEnterExit.CurrentDrivenCar is null ? "EnterCarButton" : "ExitCarButton");

    public override void Steer(float right)
    {
        var now = Veltra_MobileInputs.Instance!.steerInput;
        var arrow = right > 0 ? "right" : "left";
        var needsMore = MathF.Abs(right) > CloseEnough && now * MathF.Sign(right) < MathF.Abs(right);
        Hold(LeftThumb, needsMore ? arrow : null);
    }

    public override void Pedals(float throttle, float brake)
    {
        var now = Veltra_MobileInputs.Instance!;
        var pedal = brake > 0 ? "brake" : "throttle";
        var needsMore = brake > 0 ? now.brakeInput < brake : now.throttleInput < throttle;
        Hold(RightThumb, needsMore ? pedal : null);
    }

    public override void Handbrake(bool isPulled)
    {
        Stage.RunFrames(1);
        Hold(RightThumb, isPulled ? "handbrake" : null);
    }

    /// <summary>A thumb that changes its control is in the air for a frame.</summary>
    private void Hold(int thumb, string? control, Vector2 fromMiddle = default)
    {
        if (_thumbs.TryGetValue(thumb, out var held) && held.Control != control)
        {
            _thumbs.Remove(thumb);
            Input.FeedTouch(thumb, held.Pixel, down: false);
        }
        else if (control is not null)
        {
            var element = Stage.Tappable(control);
            var reach = element.ScreenArea.Max - element.ScreenArea.Centre;
            _thumbs[thumb] = (control, element.ScreenArea.Centre + (fromMiddle * reach * 0.95f));
            Input.FeedTouch(thumb, _thumbs[thumb].Pixel, down: true);
        }
    }
}
