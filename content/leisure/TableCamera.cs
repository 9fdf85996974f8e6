namespace Quarnby.Content;

/// <summary>Looks down on a table that is played at, and keeps the player's own figure out of the picture.</summary>
internal sealed class TableCamera : Component
{
    private const int AboveWalking = 200;
    private const float UsualField = 40,
        UsualAspect = 16 / 9f;

    private readonly List<SkinnedRenderer> _hidden = [];

    protected override void Activated()
    {
        WhileActive.Listen(Screen.Resized, FitWidth);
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

    /// <summary>Switched off, and looking at a point of the table from its −z side.</summary>
    public static Node Above(Node table, Vector3 target, float distance, float pitch)
    {
        var node = new Node("TableCamera", table) { IsActive = false };
        var turn = Maths.FromAngles(pitch, 0, 0);
        node.SetLocalPlace(target - Vector3.Transform(new(0, 0, distance), turn), turn);
        return node.Add<VirtualCamera>(static view => view.Priority = AboveWalking).Add<TableCamera>().Node;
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
