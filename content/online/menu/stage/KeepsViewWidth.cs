namespace Quarnby.Content;

/// <summary>In a window narrower than its layout was made for, a view shows more above and below instead of less at the sides.</summary>
internal sealed class KeepsViewWidth : Component
{
    private float _halfHeight;

    protected override void Created()
    {
        _halfHeight = MathF.Tan(Get<VirtualCamera>()!.FieldOfView * Maths.ToRadians / 2);
        Listen(Screen.Resized, Fit);
        Fit();
    }

    private void Fit()
    {
        var taller = Math.Max(1, Interface.LeastSize.X / Interface.LeastSize.Y / Screen.Aspect);
        Get<VirtualCamera>()!.FieldOfView = 2 * MathF.Atan(_halfHeight * taller) * Maths.ToDegrees;
    }
}
