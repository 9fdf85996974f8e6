namespace Quarnby.Content;

/// <summary>Items on the ground and in the hand.</summary>
internal static class ItemTemplates
{
    private const float RollingLoss = 3;

    /// <summary>Anything thinner could sink into the ground.</summary>
    private const float LeastSide = 0.05f;

    /// <summary>From the seat of a barrel up to where the hands are.</summary>
    public static readonly Vector3 BeforeChest = new(0, 0.38f, -0.08f);

    /// <summary>Seen from the right wrist, at the moment of the clips when the hand is at the mouth.</summary>
    private static readonly Vector3 Fist = new(-0.04f, -0.085f, 0),
        LipsDrinking = new(-0.07f, -0.004f, 0.135f),
        LipsSmoking = new(-0.032f, -0.016f, 0.106f),
        Fingers = new(-0.05f, -0.115f, 0.045f);

    /// <summary>From the lips through the fingers, and so large that it looks out of them.</summary>
    public static (Vector3 Position, Vector3 Angles, float Scale) SmokingGrip => (LipsSmoking, AnglesAlong(Fingers - LipsSmoking), 1.6f);

    /// <summary>Through the fist, with its top at the lips. A bowl is too low for that, and stays on the fist.</summary>
    public static (Vector3 Position, Vector3 Angles, float Scale) DrinkingGrip(float height)
    {
        const float handyHeight = 0.22f,
            halfFist = 0.05f;
        var (way, scale) = (LipsDrinking - Fist, Math.Clamp(handyHeight / height, 1, 1.3f));
        var foot = Fist + (Vector3.Normalize(way) * MathF.Min(way.Length() - (height * scale), halfFist));
        return (foot, AnglesAlong(way), scale);
    }

    /// <summary>From the foot of a canister, which hangs by its handle.</summary>
    public static Vector3 HangingInFist(Vector3 size) => new(-0.03f, 0.42f - (size.Y * 0.75f), 0.01f);

    public static ItemPickup Carton() => Pickup(null, ItemModels.Carton, new(0.2f, 0.14f, 0.16f));

    public static ItemPickup Pickup(ItemData? item, Model model, Vector3 size)
    {
        var thing = new Node("Item_" + (item?.itemId ?? "carton"));
        thing.Add<Body>(static body => (body.Mass, body.AngularDamping) = (1, RollingLoss));
        var solid = Vector3.Max(size, new(LeastSide));
        thing.Add<BoxCollider>(box => (box.Centre, box.Size) = (new(0, solid.Y / 2, 0), solid));
        new Node("Model", thing).Add<ModelRenderer>(drawn => drawn.Model = model);
        return thing.Add<ItemPickup>(pickup => pickup.item = item);
    }

    public static Node Smoke(Model lit, float length)
    {
        var prop = new Node("Smoke");
        prop.Add<ModelRenderer>(drawn => (drawn.Model, drawn.Glow) = (lit, 1));
        new Node("Ember", prop) { LocalPosition = new(0, length, 0) }.Add<ParticleEmitter>(static smoke =>
        {
            (smoke.Rate, smoke.Life, smoke.Most) = (12, 1.8f, 24);
            (smoke.Size, smoke.Growth, smoke.Color) = (0.03f, 5, new(0.85f, 0.86f, 0.88f, 0.35f));
            (smoke.Speed, smoke.Gravity, smoke.Drift) = (0.03f, -0.025f, 0.05f);
        });
        return prop;
    }

    /// <summary>They turn the upright axis this way.</summary>
    private static Vector3 AnglesAlong(Vector3 way) =>
        new(float.RadiansToDegrees(MathF.Acos(way.Y / way.Length())), float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
}
