namespace Quarnby.Content;

/// <summary>What stands in rooms. It is seen from close by, and its lamps and screens are on at any hour.</summary>
internal static class Furnishing
{
    /// <summary>Stops the player, but not the camera.</summary>
    public const string Layer = "Furniture";

    public static readonly Baking Baking = new()
    {
        Reach = 0.35f,
        LongestEdge = 0.5f,
        Levels = 1,
    };

    public static Prop Piece(string name, Action<ModelKit> build, params Bounds[] solids) =>
        new(ModelRecipe.Make(name, build, Baking), solids) { Layer = Layer, CastsShadow = false };

    /// <summary>For what hangs on a wall or from the ceiling, with its origin where it is fixed.</summary>
    public static Prop Hanging(string name, Action<ModelKit> build) =>
        new(ModelRecipe.Make(name, build, Baking with { StandsOnGround = false })) { Layer = Layer, CastsShadow = false };

    public static Node PutInside(this Prop prop, Node parent, float x, float z, float turn = 0, float y = 0)
    {
        var node = prop.PutOn(parent, new(x, y, z), turn);
        node.Get<ModelRenderer>()!.Glow = 1;
        if (node.GetInChildren<LampSource>(evenInactive: true) is { } lamp)
            (lamp.Strength, lamp.Light.Height) = (1, y + lamp.Node.LocalPosition.Y);
        return node;
    }
}
