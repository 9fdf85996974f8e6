namespace Quarnby.Content;

/// <summary>Looks straight down on its table, the head end to the left, and keeps the player's own figure out of the picture.</summary>
internal sealed class PoolTableCamera : Component
{
    private const float Height = 2.3f,
        UsualField = 40,
        UsualAspect = 16 / 9f;

    private readonly List<SkinnedRenderer> _hidden = [];

    protected override void Activated()
    {
        Node.SetLocalPlace(new(0, Height, 0), Maths.FromAngles(90, 0, 0));
        WhileActive.Listen(() => Screen.Resized += FitWidth, () => Screen.Resized -= FitWidth);
        FitWidth();
        Scenes.FindTagged("Player")?.GetInChildren(_hidden);
        _hidden.RemoveAll(static part => !part.IsEnabled);
        ShowFigure(false);
    }

    protected override void Deactivated()
    {
        ShowFigure(true);
        _hidden.Clear();
    }

    /// <summary>A narrower window shows as much of the table's length.</summary>
    private void FitWidth()
    {
        var halfHeight = MathF.Tan(UsualField / 2 * Maths.ToRadians) * MathF.Max(1, UsualAspect / Screen.Aspect);
        Get<VirtualCamera>()?.FieldOfView = 2 * MathF.Atan(halfHeight) * Maths.ToDegrees;
    }

    private void ShowFigure(bool isShown)
    {
        foreach (var part in _hidden)
            part.Live?.IsEnabled = isShown;
    }
}
