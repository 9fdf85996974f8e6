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
