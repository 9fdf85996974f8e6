namespace Quarnby.Content;

/// <summary>The lamps of a vehicle that can be driven, behind its glasses.</summary>
internal static class VehicleLamps
{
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
        // Head and tail glasses belong to the body, which has one glow for all of them.
        var body = vehicle.Find("Shell")!.Get<ModelRenderer>();
        var first = lamps.GetAllInChildren<Veltra_Light>().First(static l => l.lightType == LightType.Headlight_LowBeam);
        (first.emissiveRenderer, first.hidesGlass) = (body, false);
        if (!model.Lamps.Any(static l => l.Type == LightType.Headlight_HighBeam))
            foreach (var lamp in model.Lamps.Where(static l => l.Type == LightType.Headlight_LowBeam))
                Add(lamps, lamp with { Type = LightType.Headlight_HighBeam });
    }

    private static void Add(Node lamps, Lamp lamp)
    {
        var isInBody = lamp.Type is LightType.Headlight_LowBeam or LightType.Taillight;
        var node = isInBody
            ? new Node(lamp.Type.ToString(), lamps) { LocalPosition = lamp.Position, LocalRotation = Maths.Yaw(lamp.FacesRear ? 180 : 0) }
            : LampModel.AddTo(lamps, lamp);
        var source = LightOf(lamp.Type) is { } light ? node.Add<LampSource>(s => (s.Light, s.IsBeam, s.Strength) = (light, true, 0)) : null;
        node.Add<Veltra_Light>(l => (l.lightType, l.lightSource, l.emissiveRenderer) = (lamp.Type, source, node.Get<ModelRenderer>()));
    }

    private static LampLight? LightOf(LightType type) =>
        type switch
        {
            LightType.Headlight_LowBeam => LowBeam,
            LightType.Headlight_HighBeam => HighBeam,
            LightType.Brakelight => Rear,
            _ => null,
        };
}
