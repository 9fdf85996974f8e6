namespace Quarnby;

/// <summary>How large something is that consists of many models.</summary>
public static class Veltra_GetBounds
{
    public static Vector3 GetBoundsCenter(Node node) =>
        Around(node) is { IsEmpty: false } bounds ? node.ToWorld(bounds.Centre) : node.Position;

    /// <summary>Half the longest side, as if the node weren't turned.</summary>
    public static float MaxBoundsExtent(Node node)
    {
        var bounds = Around(node);
        return bounds.IsEmpty ? 0 : MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z)) / 2;
    }

    /// <summary>The part with the largest model, such as the tyre of a wheel.</summary>
    public static ModelRenderer? GetBiggestMesh(Node node) =>
        node.GetAllInChildren<ModelRenderer>().MaxBy(static part => part.Model?.Bounds.Size.LengthSquared() ?? 0);

    /// <summary>In the node's own axes.</summary>
    public static Bounds Around(Node node)
    {
        var bounds = Bounds.None;
        if (!Matrix4x4.Invert(node.Matrix, out var toNode))
            return bounds;
        foreach (var part in node.GetAllInChildren<ModelRenderer>())
            if (part.Model is { } model)
                bounds = bounds.With(model.Bounds.Through(part.Node.Matrix * toNode));
        return bounds;
    }
}
