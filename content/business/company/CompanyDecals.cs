/*
 * Paints the company's logo and name on vehicle doors and on walls. Both ways lay out a flat board
 * from Logo and Name and give the parts to a VehicleBrandingDecal, which fills them in. For doors
 * the distance from the middle is measured on the vehicle's mesh first.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Where the company's logo and name are painted: on doors and on walls.</summary>
internal static class CompanyDecals
{
    private const float DoorMetresPerUnit = 0.0033f,
        Clearance = 0.02f;

    public static void PutOnDoors(Node shell, VehicleModel model)
    {
        // A model without its own decal position gets one derived from the seat, slightly above
        // and before it.
        var middle = model.DecalAt ?? new Vector3(0, model.Seat.Y + 0.02f, model.Seat.Z + 0.2f);
        var skin = SkinBeside(model, middle) + Clearance;
        // The side sets both the position and the turn of 90 degrees, so the paint faces outward
        // left and right. One measured distance serves both, which takes the body to be
        // symmetrical.
        foreach (var side in (float[])[-1, 1])
        {
            var (logo, name) = (Logo(100), Name(26, TextAlign.Centre));
            (name.OutlineWidth, name.OutlineColor) = (2, Theme.Ink);
            var paint = Area(logo.At(Anchor.Top), name.Size(240, 32).At(Anchor.Bottom)).Size(240, 134);
            var door = paint.AsBoard(shell, middle with { X = side * skin }, DoorMetresPerUnit, 90 * side);
            door.TakesLight = true;
            door.Add<VehicleBrandingDecal>(decal => (decal.spriteRenderer, decal.nameText) = (logo, name));
        }
    }

    /// <summary>In letters that shine at night.</summary>
    /// <param name="standInKey">Of what is written there until there is a company.</param>
    public static void PutOnWall(Node building, Vector3 at, Vector2 size, string standInKey)
    {
        // The board is laid out 100 units high and scaled to the wanted height. A size of 6 by 1.5
        // gives 400 by 100 units at 0.015 metres each.
        const float units = 100;
        var (logo, name) = (Logo(units), Name(66, TextAlign.Centre));
        var standIn = Name(66, TextAlign.Centre).Fill();
        LocalizedText.Attach(standIn, standInKey);
        Area(Row(20, logo, name.Size(100, units).Grow()).Fill(), standIn)
            .Size(units * size.X / size.Y, units)
            .AsBoard(building, at, size.Y / units)
            .Add<VehicleBrandingDecal>(decal => (decal.spriteRenderer, decal.nameText, decal.standIn) = (logo, name, standIn.Node));
    }

    /// <summary>
    /// Disabled at first, because the picture has no sprite yet.
    /// </summary>
    public static Image Logo(float size) => Picture(size, size).But(static image => image.IsEnabled = false);

    /// <summary>
    /// Long names may shrink to a third of the size: 66 goes down to 22.
    /// </summary>
    public static Label Name(float size, TextAlign align) =>
        Text("", size, Palette.White.Color, FontWeight.Bold)
            .But(label => (label.Align, label.HeightAlign, label.MinFontSize) = (align, TextHeightAlign.Middle, size / 3));

    /// <summary>How far out the body reaches around a point of the door. Where nothing is drawn, no mesh is made just for this.</summary>
    private static float SkinBeside(VehicleModel model, Vector3 point)
    {
        if (!GraphicsSettings.CanDraw)
            return model.Solids.Max(static solid => solid.Max.X);
        // The reach starts at 0, which is also the result when no triangle covers the tested
        // points.
        var (mesh, reach) = (model.Body.Levels[0], 0f);
        // Tests three heights, 0.15 apart, and keeps the furthest, so that a bulge in the door
        // does not cut through the lettering.
        foreach (var y in (float[])[-0.15f, 0, 0.15f])
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (Corner(i), Corner(i + 1), Corner(i + 2));
                // Looks at the triangle from the side, in y and z, and solves for the point's
                // shares s and t along two edges. With corners (0,0), (1,0), (0,1) at x 0.9, 1.0,
                // 0.9, the point (0.5, 0.25) gives s 0.5, t 0.25 and x 0.95.
                var (u, v, to) = (b - a, c - a, point + new Vector3(0, y, 0) - a);
                // The sign depends on the winding and cancels out in the division. For a triangle
                // seen edge-on this is 0; the shares are then infinite or not a number and fail
                // the test below.
                var area = (u.Y * v.Z) - (u.Z * v.Y);
                var (s, t) = (((to.Y * v.Z) - (to.Z * v.Y)) / area, ((u.Y * to.Z) - (u.Z * to.Y)) / area);
                if (s >= 0 && t >= 0 && s + t <= 1)
                    reach = MathF.Max(reach, a.X + (s * u.X) + (t * v.X));
            }
        return reach;

        Vector3 Corner(int index) => mesh.Vertices[mesh.Indices[index]].Position;
    }
}
