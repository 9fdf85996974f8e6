/*
 * Holds the fixed pieces of a dealer's yard as static props, and makes the price sign for a
 * vehicle. Each prop names a recipe whose Build method draws the shape with a ModelKit, from the
 * prop's own origin; some add a solid box, a lamp or signs. StageHeight and PennantLength are
 * public because whoever places the vehicle or the next post has to line up with them.
 */
using System.Globalization;

namespace Quarnby.Content;

/// <summary>What makes the dealer's yard tempting: a stage for one vehicle, prices before the others, pennants and a tall sign.</summary>
internal static class DealerYardModels
{
    public const float StageHeight = 0.55f,
        PennantLength = 11;
    private const float StageRadius = 3.1f,
        RopeHeight = 5.2f;

    private static readonly Finish[] Cloths = [Palette.Red, Palette.White, Palette.Yellow, Palette.Teal];
    /// <summary>
    /// Read by the initialisers of Pennants and Post. Static fields are set from top to bottom, so
    /// moved below them it would still be unset when they run.
    /// </summary>
    private static readonly Baking Airy = new()
    {
        DropShare = 0.2f,
        LongestEdge = 12,
        SwitchAt = [30, 80, 160],
    };

    /// <summary>
    /// The box is 2 * 3.1 * 0.8 = 4.96 wide and deep around a disc 6.2 across, so its sides lie
    /// 0.62 inside the rim while its corners reach about 0.4 beyond it. Being 2.2 high, it also
    /// stands in for the vehicle on top, which gets no collider.
    /// </summary>
    public static readonly Prop Stage = new(
        ModelRecipe.Make("dealer's stage", BuildStage),
        Prop.Upright(2 * StageRadius * 0.8f, 2.2f, 2 * StageRadius * 0.8f)
    )
    {
        Light = LampLight.Street with { Position = new(0, 3.5f, 0), Height = 3.5f, Radius = 9, Halo = 0 },
    };

    /// <summary>A post, and a rope of pennants and lamps from its top to the next post along x.</summary>
    public static readonly Prop Pennants = new(ModelRecipe.Make("pennants", BuildPennants, Airy), Prop.Upright(0.2f, 3, 0.2f))
    {
        Topples = true,
        CastsShadow = false,
        Light = LampLight.Street with { Position = new(PennantLength / 2, 4.5f, 0), Height = 4.5f, Halo = 0 },
    };

    /// <summary>
    /// Pennants brings a post only at its x = 0 end, so a run of them needs this one after the last
    /// rope, PennantLength further on.
    /// </summary>
    public static readonly Prop Post = new(ModelRecipe.Make("pennants' last post", BuildPost, Airy), Prop.Upright(0.2f, 3, 0.2f))
    {
        Topples = true,
        CastsShadow = false,
    };

    public static readonly Prop Pylon = new(
        ModelRecipe.Make("dealer's pylon", BuildPylon, new() { SwitchAt = [30, 80, 180], DropShare = 0.6f }),
        Prop.Upright(2.6f, 8, 0.6f)
    )
    {
        Layer = "Buildings",
        Signs =
        [
            .. ((float[])[0, 180]).Select(static side =>
                new Sign("sign_dealer", default, 2.9f, 1.3f) { Lines = 2 }.On(new(PylonFace(side), side))
            ),
        ],
    };

    public static readonly Prop DeliveryBay = YardMarkings.Make("dealer's delivery bay", BuildDeliveryBay);

    public static readonly Prop PriceStand = new(ModelRecipe.Make("price stand", BuildPriceStand)) { Layer = "PropsSmall" };

    /// <summary>
    /// The invariant culture keeps the separators the same on each machine: 12500 reads $12,500. At
    /// z 0.075 the sign lies just before the dark plate of BuildPriceStand, whose front is at 0.05
    /// + 0.01 = 0.06; move one and the other has to follow.
    /// </summary>
    public static Sign PriceOf(VehicleData vehicle) =>
        new(string.Create(CultureInfo.InvariantCulture, $"${vehicle.price:N0}"), new(0, 1.02f, 0.075f), 1.3f, 0.36f)
        {
            IsLiteral = true,
            Color = Color.Hex("#FFD67A"),
        };

    private static Vector3 PylonFace(float side) => Vector3.Transform(new(0, 6.4f, 0.31f), Maths.Yaw(side));

    private static void BuildStage(ModelKit kit)
    {
        kit.Cylinder(new(0, -0.3f, 0), new(0, StageHeight - 0.12f, 0), StageRadius, Palette.White, 36, 0.05f);
        kit.Cylinder(new(0, 0.12f, 0), new(0, 0.3f, 0), StageRadius + 0.03f, Palette.Orange, 36, 0);
        kit.Cylinder(
            new(0, StageHeight - 0.12f, 0),
            new(0, StageHeight, 0),
            StageRadius - 0.25f,
            Palette.DarkSteel with
            {
                Gloss = 0.5f,
            },
            36,
            0
        );
        // Lamps in the rim.
        foreach (var _ in kit.Round(12))
            kit.Box(new(0, 0.21f, StageRadius + 0.02f), new(0.34f, 0.1f, 0.06f), Palette.Lit.Flat, 0);
        // Round turns the kit itself at each step, which is why the loop value goes unused and the
        // same coordinates give six posts, 60 degrees apart.
        foreach (var _ in kit.Round(6))
            using (kit.At(0, 0, StageRadius + 0.5f, yaw: 15))
            {
                kit.Cylinder(new(0, -0.2f, 0), new(0, 0.85f, 0), 0.05f, Palette.Chrome, 8, 0);
                kit.Ball(new(0, 0.9f, 0), 0.08f, Palette.Chrome, 4);
            }
    }

    private static void BuildPost(ModelKit kit)
    {
        kit.Cylinder(new(0, -0.4f, 0), new(0, RopeHeight + 0.3f, 0), 0.06f, Palette.White, 8, 0);
        kit.Ball(new(0, RopeHeight + 0.36f, 0), 0.11f, Palette.Orange, 4);
    }

    private static void BuildPennants(ModelKit kit)
    {
        const int count = 16;
        BuildPost(kit);
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (OnRope(i), OnRope(i + 1));
            if (kit.Level < 2)
                kit.Strut(from, to, 0.025f, Palette.White);
            // Only the start of a stretch gets a lamp. The one at the far end, x = 11, is left to
            // the next piece, which else would put a second in the same place.
            kit.Box(from - new Vector3(0, 0.09f, 0), new(0.1f, 0.14f, 0.1f), Palette.Lit.Flat, 0);
            using var _ = kit.At((from + to) / 2);
            kit.Plate(
                Cloths[i % Cloths.Length] with
                {
                    Gloss = 0.1f,
                    Sway = 0.35f,
                },
                Facing.Front,
                0.015f,
                0,
                new(-0.24f, 0),
                new(0.24f, 0),
                new(0, -0.62f)
            );
        }

        static Vector3 OnRope(int i)
        {
            // The cast avoids a whole-number division, which would give 0 for all but the last
            // point. The sag is 0 at both ends and greatest in the middle: 2.8 * 0.5 * 0.5 = 0.7,
            // so the rope hangs at 4.5 there, the height of the prop's light.
            var share = (float)i / count;
            return new(share * PennantLength, RopeHeight - (2.8f * share * (1 - share)), 0);
        }
    }

    /// <summary>Read from both sides of the road.</summary>
    private static void BuildPylon(ModelKit kit)
    {
        kit.Block(new(0, -0.4f, 0), new(3, 0.8f, 1.1f), Palette.Concrete, 0.04f);
        kit.Block(new(-1.2f, 0.3f, 0), new(0.3f, 7.9f, 0.4f), Palette.Orange, 0.04f);
        kit.Box(new(0.1f, 6.3f, 0), new(3.3f, 3.5f, 0.5f), Palette.Teal, 0.08f);
        kit.Box(new(0.1f, 4.42f, 0), new(3.3f, 0.22f, 0.54f), Palette.Orange, 0.03f);
        foreach (var _ in kit.Round(2))
        {
            // A pick-up, drawn with three boxes.
            using var car = kit.At(0, 7.35f, 0.27f);
            var pale = (Palette.White with { Glow = 0.5f }).Flat;
            kit.Box(new(0, 0, 0), new(1.9f, 0.34f, 0.04f), pale, 0);
            kit.Tapered(new(0.1f, 0.3f, 0), new(0.9f, 0.32f, 0.04f), new(0.7f, 1), pale, 0);
            foreach (var x in (ReadOnlySpan<float>)[-0.55f, 0.55f])
                kit.Ball(new(x, -0.18f, 0), new Vector3(0.2f, 0.2f, 0.07f), Palette.DarkSteel.Flat, 6);
        }
    }

    /// <summary>Where bought vehicles wait for their owner, nose toward −x.</summary>
    private static void BuildDeliveryBay(ModelKit kit)
    {
        YardMarkings.Frame(kit, Palette.Yellow, 0.16f, 12, 4.6f);
        // The middle point of a stroke lies 0.9 further toward −x than its ends, which makes each
        // an arrow head; Row shifts the kit by 1.1 for the next.
        foreach (var i in kit.Row(3, new(1.1f, 0, 0)))
            YardMarkings.Stroke(kit, Palette.Yellow, 0.24f, new(-3.4f, -1), new(-4.3f, 0), new(-3.4f, 1));
    }

    private static void BuildPriceStand(ModelKit kit)
    {
        kit.Block(default, new(0.7f, 0.05f, 0.45f), Palette.DarkSteel, 0.01f);
        kit.Block(default, new(0.06f, 0.9f, 0.06f), Palette.Chrome, 0);
        kit.Box(new(0, 1.02f, 0.02f), new(1.44f, 0.5f, 0.06f), Palette.Orange, 0.02f);
        kit.Box(new(0, 1.02f, 0.05f), new(1.34f, 0.4f, 0.02f), Palette.DarkSteel.Flat, 0);
    }
}
