namespace Quarnby.Content;

/// <summary>Makes slowly turning beams of its picture. They are drawn when they are first seen.</summary>
public sealed class ShowsRays : Component
{
    private const float TurnSeconds = 24;

    protected override void Started() => Get<Image>()!.Sprite = VipUiKit.Rays;

    protected override void Frame() => Node.LocalAngles = new(0, 0, (float)(Time.RealNow % TurnSeconds) / TurnSeconds * -360);
}
