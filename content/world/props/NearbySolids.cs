namespace Quarnby.Content;

/// <summary>
/// Makes trees, hedges and fences solid once the camera comes near: there are thousands, and most games never meet them.
/// </summary>
public sealed class NearbySolids : Component
{
    private const float CellSize = 64;

    private readonly HashSet<(int Column, int Row)> _solid = [];
    private (int Column, int Row)? _middle;

    /// <summary>For whoever surveys the whole land.</summary>
    public void PutUpAll()
    {
        foreach (var cell in WorldProps.Field.Wayside.Keys)
            PutUp(cell);
    }

    internal static (int Column, int Row) CellOf(Vector3 point) =>
        ((int)MathF.Floor(point.X / CellSize), (int)MathF.Floor(point.Z / CellSize));

    protected override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var middle = CellOf(camera.Node.Position);
        if (middle == _middle)
            return;
        _middle = middle;
        for (var row = -1; row <= 1; row++)
        for (var column = -1; column <= 1; column++)
            PutUp((middle.Column + column, middle.Row + row));
    }

    private void PutUp((int Column, int Row) cell)
    {
        if (_solid.Add(cell) && WorldProps.Field.Wayside.TryGetValue(cell, out var things))
            foreach (var (prop, spot) in things)
                prop.AddSolids(Node, spot);
    }
}
