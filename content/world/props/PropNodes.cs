namespace Quarnby.Content;

/// <summary>For props that come and go with the game, and so need nodes of their own.</summary>
internal static class PropNodes
{
    public static Node PutOn(this Prop prop, Node parent, Vector3 at = default, float turn = 0)
    {
        var node = new Node(prop.Model.Name, parent) { Layer = Layers.Named(prop.Layer) };
        node.SetLocalPlace(at, Maths.Yaw(turn));
        node.Add<ModelRenderer>(renderer => (renderer.Model, renderer.CastsShadow) = (prop.Model, prop.CastsShadow));
        foreach (var solid in prop.Solids)
            node.Add<BoxCollider>(box => box.Fit(solid));
        foreach (var sign in prop.Signs)
            sign.PutOn(node);
        if (prop.Light is { } light)
            new Node("Light", node) { LocalPosition = light.Position }.Add<LampSource>(lamp => lamp.Light = light);
        return node;
    }

    /// <summary>Whenever the node appears, what stands within its solids is put aside, in a row to the left of that point.</summary>
    public static Node Clearing(this Node node, Vector3 aside)
    {
        var place = new Node("Aside", node) { LocalPosition = aside, LocalRotation = Maths.Yaw(90) };
        node.Add<ClearsGround>(clears => clears.Aside = place);
        return node;
    }
}
