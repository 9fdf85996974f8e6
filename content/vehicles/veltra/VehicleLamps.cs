namespace Quarnby.Content;

/// <summary>The lamps of a vehicle that can be driven, behind its glasses.</summary>
internal static class VehicleLamps
{
    /// <summary>The beams are as bright as they should be by themselves.</summary>
    public static readonly Veltra_LightSetupData Setup = new() { defaultIntensityForHeadlights = 1 };

    private static readonly LampLight LowBeam = LampLight.Headlight with { Radius = 32 };
    private static readonly LampLight HighBeam = LampLight.Headlight with { Light = new(1.6f, 1.45f, 1.1f), Radius = 48, Halo = 0.45f };
    private static readonly LampLight Rear = new()
    {
        Light = new(0.25f, 0.02f, 0.01f),
        Radius = 4,
        Height = 0.8f,
        Halo = 0.35f,
    };

    public static void AddTo(Node vehicle, VehicleModel model)
    {
        var lamps = new Node("Lights", vehicle);
        lamps.Add<Veltra_Lights>();
        foreach (var lamp in model.Lamps)
            Add(lamps, lamp);
        if (!model.Lamps.Any(static l => l.Type == LightType.Headlight_HighBeam))
            foreach (var lamp in model.Lamps.Where(static l => l.Type == LightType.Headlight_LowBeam))
                Add(lamps, lamp with { Type = LightType.Headlight_HighBeam }).shards?.Model = null;
        AddGlow(lamps);
    }

    /// <summary>For a trailer, which has neither switches nor headlights.</summary>
    public static void AddTo(Node trailer, Lamp[] rear)
    {
        var lamps = new Node("Lights", trailer);
        foreach (var lamp in rear)
            Add(lamps, lamp);
        AddGlow(lamps);
    }

    /// <summary>Head and tail glasses belong to the body, which has one glow for all of them: shards hide those that are broken.</summary>
    private static void AddGlow(Node lamps) =>
        new Node("Glow", lamps).Add<Veltra_Light>(l =>
        {
            (l.lightType, l.isBreakable) = (LightType.Headlight_LowBeam, false);
            l.emissiveRenderer = lamps.Parent!.Find("Shell")!.Get<ModelRenderer>();
            l.hidesGlass = false;
        });

    private static Veltra_Light Add(Node lamps, Lamp lamp)
    {
        var node = new Node(lamp.Type.ToString(), lamps)
        {
            LocalPosition = lamp.Position,
            LocalRotation = Maths.Yaw(lamp.FacesRear ? 180 : 0),
        };
        var (intensity, color) = Setup.Of(lamp.Type);
        var light = node.Add<Veltra_Light>(l => (l.lightType, l.intensity, l.useLensFlares) = (lamp.Type, intensity, Setup.useLensFlares));
        if (lamp.Type is not (LightType.Headlight_LowBeam or LightType.Taillight))
            light.emissiveRenderer = Cover(node, LampModel.Lit(lamp));
        light.shards = Cover(node, LampModel.Smashed(lamp));
        if (LightOf(lamp.Type) is { } beam)
        {
            light.lightSource = node.Add<LampSource>(s => (s.Light, s.IsBeam, s.Strength) = (beam with { Halo = 0 }, true, 0));
            node.Add<VehicleLightFlare>(f => (f.worldSize, f.minScreenSize) = (beam.Halo, beam.Halo / 30));
        }
        if (lamp.Type != LightType.Taillight)
            node.Add<LensFlare>(f => (f.Tint, f.Scale) = (color, lamp.Size.Length() * 2));
        return light;
    }

    /// <summary>Over the glass, and dented with it.</summary>
    private static ModelRenderer Cover(Node lamp, Model model) =>
        lamp.Add<ModelRenderer>(r =>
        {
            (r.Model, r.Material) = (model, Material.Body);
            (r.CastsShadow, r.IsEnabled) = (false, false);
        });

    private static LampLight? LightOf(LightType type) =>
        type switch
        {
            LightType.Headlight_LowBeam => LowBeam,
            LightType.Headlight_HighBeam => HighBeam,
            LightType.Brakelight => Rear,
            _ => null,
        };
}
