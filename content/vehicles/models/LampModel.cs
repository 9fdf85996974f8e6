namespace Quarnby.Content;

/// <summary>
/// The light of one lamp, laid over its glass while it shines: a square of 1 m that faces forward. Its node takes place
/// and size of the <see cref="Lamp"/>.
/// </summary>
public static class LampModel
{
    private static readonly Model Head = Make("lamp-head", "#FFF4D6"),
        Rear = Make("lamp-rear", "#FF0E08"),
        Reverse = Make("lamp-reverse", "#F4FBFF"),
        Indicator = Make("lamp-indicator", "#FF6E0C");

    private static readonly Model Shards = ModelRecipe.Make("lamp-shards", BuildShards, Baking.Floating with { Levels = 1 });

    /// <summary>In the lamp's own size, for a body that gets dents: they need a node that isn't stretched.</summary>
    public static Model Lit(Lamp lamp) => Sized(Of(lamp.Type), lamp.Size, 0);

    /// <summary>The dark hole that is left of the lamp.</summary>
    public static Model Smashed(Lamp lamp) =>
        Sized(Shards, lamp.Size + new Vector2(0.016f), lamp.Type == LightType.Headlight_LowBeam ? 0.018f : 0.034f);

    public static Model Of(LightType type) =>
        type switch
        {
            LightType.Headlight_LowBeam or LightType.Headlight_HighBeam => Head,
            LightType.Brakelight or LightType.Taillight => Rear,
            LightType.Reverselight => Reverse,
            _ => Indicator,
        };

    /// <summary>A node for the lamp, to be switched with its activity or its renderer's glow.</summary>
    public static Node AddTo(Node vehicle, Lamp lamp)
    {
        var node = new Node(lamp.Type.ToString(), vehicle)
        {
            LocalPosition = lamp.Position,
            LocalRotation = Maths.Yaw(lamp.FacesRear ? 180 : 0),
            LocalScale = new(lamp.Size, 1),
        };
        node.Add<ModelRenderer>(r => (r.Model, r.Glow, r.CastsShadow) = (Of(lamp.Type), 1, false));
        return node;
    }

    private static Model Sized(Model square, Vector2 size, float ahead)
    {
        return new(square.Name, () => [Stretch(square.Levels[0])]) { VanishAt = square.VanishAt };

        Mesh Stretch(Mesh mesh) =>
            new(
                mesh.Name,
                Array.ConvertAll(mesh.Vertices, v => v with { Position = (v.Position * new Vector3(size, 1)) + new Vector3(0, 0, ahead) }),
                mesh.Indices
            );
    }

    private static void BuildShards(ModelKit kit)
    {
        kit.Box(new(0, 0, -0.03f), new(1, 1, 0.06f), VehicleParts.Gap, 0);
        var glass = Finish.Of("#A9B0B0", 0.9f);
        kit.Panel(glass, 0.003f, new(-0.5f, -0.5f, 0), new(-0.05f, -0.5f, 0), new(-0.36f, 0.1f, 0));
        kit.Panel(glass, 0.003f, new(0.1f, -0.5f, 0), new(0.5f, -0.5f, 0), new(0.5f, -0.1f, 0));
        kit.Panel(glass, 0.003f, new(0.5f, 0.5f, 0), new(0.08f, 0.5f, 0), new(0.2f, -0.02f, 0));
        kit.Panel(glass, 0.003f, new(-0.1f, 0.5f, 0), new(-0.5f, 0.5f, 0), new(-0.5f, 0.28f, 0));
    }

    private static Model Make(string name, string hex) =>
        ModelRecipe.Make(
            name,
            kit => kit.Panel(new(Color.Hex(hex), 0.5f, Glow: 1), 0.035f, VehicleParts.Rectangle(1, 1)),
            Baking.Floating with
            {
                Levels = 1,
            },
            vanishAt: 150
        );
}
