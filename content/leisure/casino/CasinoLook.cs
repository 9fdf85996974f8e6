namespace Quarnby.Content;

/// <summary>What all of the casino is made of.</summary>
internal static class CasinoLook
{
    public static readonly Finish Brass = Finish.Of("#D2A94E", 0.6f),
        Mahogany = Finish.Of("#5C3020", 0.35f),
        Velvet = Finish.Of("#8C1C2A", 0),
        Leather = Finish.Of("#2A1C1A", 0.25f),
        Marble = Finish.Of("#F2DDB4", 0.3f),
        Baize = Finish.Of("#1B5A3E", 0),
        Board = Finish.Of("#24141A", 0.2f),
        Ivory = Finish.Of("#F4EFE2", 0).Flat,
        Gilt = Finish.Of("#E2C26E", 0).Flat,
        Bulb = Palette.Lit.Flat;

    public static readonly Color Lettering = Color.Hex("#FFDF94");

    /// <summary>For cards, chips and printed felt, on which any baked shade would be a stain.</summary>
    public static readonly Baking Printed = Baking.Floating with { Reach = 0.0001f, LongestEdge = 4, Levels = 1 };

    public static Finish FinishOf(int number) => new Finish(RoulettePanelUI.ColorOf(number), 0).Flat;

    /// <summary>No sun gets into the hall.</summary>
    public static Node Show(this Model model, Node? parent, Vector3 at = default)
    {
        var node = parent is null ? new Node(model.Name) : new Node(model.Name, parent);
        node.LocalPosition = at;
        return node.Add<ModelRenderer>(renderer => (renderer.Model, renderer.CastsShadow) = (model, false)).Node;
    }
}
