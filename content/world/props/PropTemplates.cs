namespace Quarnby.Content;

/// <summary>Tells the instanced renderer how the world's things are drawn. Made for each scene: the numbers of layers last only a run.</summary>
internal static class PropTemplates
{
    private static readonly KelvanePrototypeGroup Trees = new(),
        Grass = new(),
        Props = new();

    public static Node Of(Prop prop)
    {
        var template = new Node(prop.Model.Name) { Layer = Layers.Named(prop.Layer) };
        template.Add<ModelRenderer>(renderer =>
        {
            (renderer.Model, renderer.Material, renderer.CastsShadow) = (prop.Model, prop.Material, prop.CastsShadow);
            if (prop.Fades)
                (renderer.FadeMode, renderer.AnimatesFade) = (LodFadeMode.CrossFade, true);
        });
        template.Add<KelvanePrototypeExtraData>(extra => (extra.prototypeGroup, extra.minShadowLOD) = (prop.IsWild ? Trees : Props, 1));
        return template;
    }

    /// <summary>What grows by the million throws no shadow, and thins out in the distance.</summary>
    public static Node OfDetail(Model model, Material material)
    {
        var template = new Node(model.Name);
        template.Add<ModelRenderer>(renderer => (renderer.Model, renderer.Material, renderer.CastsShadow) = (model, material, false));
        template.Add<KelvanePrototypeExtraData>(extra =>
        {
            extra.prototypeGroup = Grass;
            extra.enableDistanceDensity = material.Kind == MaterialKind.Grass;
            extra.distanceDensityMode = DistanceDensityMode.RawDistance;
            (extra.densityStartDistance, extra.densityEndDistance, extra.densityMinFraction) = (45, 80, 0.4f);
        });
        return template;
    }
}
