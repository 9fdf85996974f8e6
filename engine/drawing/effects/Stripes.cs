namespace Quarnby.Engine;

/// <summary>Unlit materials with stripes across a model's x axis, for conveyors and arrows on the ground.</summary>
public static class Stripes
{
    /// <summary>Stripes a metre along x, their bend a metre along z, and by how many stripes they are shifted along each.</summary>
    public const string Map = "_BaseMap";

    /// <summary>Stripes a second that pass toward +x, at no cost for the game.</summary>
    public const string ScrollSpeed = "_ScrollSpeedX";

    /// <param name="between">What every other stripe is multiplied with; clear leaves gaps.</param>
    /// <param name="areArrows">Bent so that they point toward +x.</param>
    public static Material Standing(float metresApart, Color between, bool areArrows = false)
    {
        var material = Material.Unlit.Copy("Stripes");
        material.Values.Set(Map, new Vector4(1 / metresApart, areArrows ? 1 / metresApart : 0, 0, 0));
        material.Values.Set("_StripeColor", between);
        return material;
    }

    public static Material Scrolling(float metresApart, Color between, bool areArrows = false)
    {
        var material = Standing(metresApart, between, areArrows).Copy("Quarnby/ScrollingUnlitX");
        material.Values.Set(ScrollSpeed, 1);
        return material;
    }

    /// <summary>Moves the stripes of this renderer alone.</summary>
    public static void Shift(ModelRenderer renderer, Vector2 offset) =>
        renderer.OwnValues.Set(Map, renderer.Material.Values.Vector(Map) with { Z = offset.X, W = offset.Y });

    public static Vector2 OffsetOf(Material material) => material.Values.Vector(Map) is var map ? new(map.Z, map.W) : default;
}
