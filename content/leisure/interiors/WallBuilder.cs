/*
 * Adds one horizontal band of a wall to a model, from bottom to top, so a wall can be made in
 * several bands by several builders. Build moves the kit to the wall's spot; from there on x runs
 * along the wall, y up and z into the room, with z 0 in the middle of the wall's thickness. Paint
 * and mouldings ask the WallSide for the pieces left between openings, then Fit adds frames, doors
 * and windows. Nearly everything ends in Slab, which cuts each box to the band, so the other
 * methods can give full heights.
 */
namespace Quarnby.Content;

/// <summary>Models what a wall has between two heights: its paint, mouldings, doors and windows.</summary>
internal readonly struct WallBuilder(ModelKit kit, WallSide side, float bottom, float top)
{
    /// <summary>
    /// The wall's surface towards the room; depths of things that stand out from it are added to
    /// this.
    /// </summary>
    private const float Face = FloorPlan.HalfWall,
        FrameWidth = 0.09f,
        StripeWidth = 0.2f;

    private static readonly Finish Brass = Finish.Of("#D9B25A", 0.6f);

    private Finish Trim => side.Look.Trim.Flat;

    public void Build()
    {
        using var _ = kit.At(side.Spot.Position, side.Spot.Rotation);
        Paint();
        Moulding(0, 0.13f, 0.02f);
        Cornice();
        if (side.Look.Dado is not null)
            Moulding(FloorPlan.Waist - 0.06f, FloorPlan.Waist, 0.025f);
        foreach (var (opening, x) in side.Openings)
            using (kit.At(x, 0, 0))
                Fit(opening);
    }

    private void Paint()
    {
        // A dado needs a band that ends at the waist or lower. A band that reaches above it gets
        // the upper paint or stripes over its whole height.
        var dado = top <= FloorPlan.Waist ? side.Look.Dado : null;
        // Just doorways and windows make holes. Behind a shut door or an exit the wall stays
        // whole, since the leaf lies on its surface.
        foreach (var (left, right, low, high) in side.Pieces(bottom, top, static opening => opening.CutsWall))
        {
            if (dado is null && side.Look.Stripes is { } stripes)
                Paper(left, right, low, high, stripes);
            else
                Slab(left, right, low, high, 0, Face, dado ?? side.Look.Paint);
        }
    }

    /// <summary>The stripes lie side by side in one plane: raised by a hair, each would throw a smudge of shade.</summary>
    private void Paper(float left, float right, float low, float high, Finish stripes)
    {
        // The ground stays a centimetre behind the stripes, so that the two do not share a plane.
        Slab(left, right, low, high, 0, Face - 0.01f, side.Look.Paint);
        // Stripes are counted from the wall's middle, not from the piece's edge, so they run on
        // unbroken over a door. A piece from -1.25 starts with stripe -7, cut to the strip from
        // -1.25 to -1.2. Odd negative numbers leave -1, so the test for evenness holds for them
        // too.
        for (var i = (int)MathF.Floor(left / StripeWidth); i * StripeWidth < right; i++)
        {
            var (from, to) = (MathF.Max(left, i * StripeWidth), MathF.Min(right, (i + 1) * StripeWidth));
            kit.Panel(
                i % 2 == 0 ? stripes : side.Look.Paint,
                0,
                new(from, low, Face),
                new(to, low, Face),
                new(to, high, Face),
                new(from, high, Face)
            );
        }
    }

    private void Moulding(float low, float high, float depth)
    {
        // Every kind of opening interrupts a moulding, shut doors included, but only where the
        // heights overlap: a window that starts at 0.9 leaves the skirting whole.
        foreach (var piece in side.Pieces(low, high, static _ => true))
            Slab(piece.Left, piece.Right, piece.Low, piece.High, Face, Face + depth, Trim);
    }

    /// <summary>It slopes to the wall: a level underside would be a broken black line from across the room.</summary>
    private void Cornice()
    {
        const float depth = 0.05f;
        // In a room 2.7 high the slope runs from 2.6 to 2.65 and the straight part from there to
        // the ceiling. The slope is made of panels, which Slab does not cut, so lower bands must
        // leave here.
        var low = side.Height - 0.1f;
        if (top <= low)
            return;
        Moulding(low + depth, side.Height, depth);
        foreach (var piece in side.Pieces(low, low + depth, static _ => true))
            kit.Panel(
                Trim,
                0,
                new(piece.Left, piece.Low, Face),
                new(piece.Right, piece.Low, Face),
                new(piece.Right, piece.High, Face + depth),
                new(piece.Left, piece.High, Face + depth)
            );
    }

    private void Fit(WallOpening opening)
    {
        // A doorway's frame starts at the wall's middle plane, which leaves the other half of the
        // thickness to the room behind.
        var (half, isWindow) = (opening.Width / 2, opening.Kind == WallOpeningKind.Window);
        // A window's frame reaches outward, so that the wall looks thick; that of a shut door must not show on its back.
        var back =
            isWindow ? -0.2f
            : opening.CutsWall ? 0
            : Face;
        // Only the right-hand post is given; BothSides repeats it mirrored. It reaches a
        // centimetre into the opening and so covers the cut edge.
        foreach (var _ in kit.BothSides())
            Slab(half - 0.01f, half + FrameWidth, opening.Bottom, opening.Top - 0.01f, back, Face + 0.035f, Trim);
        Slab(-half - FrameWidth, half + FrameWidth, opening.Top - 0.01f, opening.Top + FrameWidth, back, Face + 0.035f, Trim);
        if (isWindow)
            Window(opening, half);
        else if (opening.Finish is { } leaf)
            Door(opening, half, leaf.Flat);
    }

    private void Door(WallOpening door, float half, Finish leaf)
    {
        // A leaf of a double door starts 0.005 from the middle, which leaves a gap of a centimetre
        // between the two.
        if (door.Width < 1.4f)
            Leaf(-half, half, door.Top, leaf);
        else
            foreach (var _ in kit.BothSides())
                Leaf(0.005f, half, door.Top, leaf);
        Slab(-half - 0.3f, -half - 0.21f, 1.2f, 1.3f, Face, Face + 0.015f, Trim);
    }

    private void Leaf(float left, float right, float height, Finish leaf)
    {
        // The layers step forward from 0.012 to 0.018 and 0.028, so none share a plane, and all
        // stay behind the frame's 0.035.
        Slab(left, right, 0, height, Face, Face + 0.012f, leaf);
        // The panels leave 0.85 to 1.15 free for the handle; the upper one grows with the door, up
        // to 1.92 in one of 2.1.
        foreach (var (low, high) in (ReadOnlySpan<(float, float)>)[(0.2f, 0.85f), (1.15f, height - 0.18f)])
        {
            Slab(left + 0.15f, right - 0.15f, low, high, Face, Face + 0.018f, leaf.Darker(0.8f));
            Slab(left + 0.19f, right - 0.19f, low + 0.04f, high - 0.04f, Face, Face + 0.028f, leaf.Darker(1.06f));
        }
        // The handle is at the left edge. In a double door that is the middle, so the mirrored
        // handles meet there.
        Slab(left + 0.05f, left + 0.1f, 0.88f, 1.1f, Face, Face + 0.022f, Brass.Flat);
        Slab(left + 0.06f, left + 0.21f, 1.02f, 1.045f, Face + 0.02f, Face + 0.07f, Brass.Flat);
    }

    private void Window(WallOpening window, float half)
    {
        Slab(-half - 0.14f, half + 0.14f, window.Bottom - 0.04f, window.Bottom + 0.01f, -0.2f, Face + 0.1f, Trim);
        // Panes are about 0.8 wide, but never fewer than two. A window of 2.4 gets three, with
        // uprights at -1.2, -0.4, 0.4 and 1.2; hence the loop's <=.
        var panes = Math.Max(2, (int)MathF.Round(window.Width / 0.8f));
        for (var i = 0; i <= panes; i++)
        {
            var x = -half + (window.Width * i / panes);
            Slab(x - 0.03f, x + 0.03f, window.Bottom, window.Top, -0.15f, -0.1f, Trim);
        }
        // The crossbars are 5 mm thinner on either face than the uprights, so that their faces do
        // not coincide where they cross.
        foreach (var y in (ReadOnlySpan<float>)[window.Bottom + 0.03f, window.Top - 0.42f, window.Top - 0.03f])
            Slab(-half, half, y - 0.025f, y + 0.025f, -0.145f, -0.105f, Trim);
        if (window.Finish is { } cloth)
            Curtains(half, window.Top + 0.2f, cloth.Flat);
    }

    private void Curtains(float half, float rail, Finish cloth)
    {
        const float fold = 0.07f;
        Slab(-half - 0.45f, half + 0.45f, rail, rail + 0.035f, Face + 0.12f, Face + 0.155f, Brass.Flat);
        // Seven folds, alternately deep and shallow, run from 0.12 inside the opening to 0.37
        // outside it, short of the rail's end at 0.45.
        foreach (var _ in kit.BothSides())
            for (var i = 0; i < 7; i++)
            {
                var (x, isNear) = (half - 0.12f + (i * fold), i % 2 == 0);
                Slab(x, x + fold, 0.2f, rail, Face + 0.11f, Face + (isNear ? 0.19f : 0.14f), isNear ? cloth : cloth.Darker(0.82f));
            }
    }

    /// <summary>A box, as far as it lies between this builder's heights.</summary>
    private void Slab(float left, float right, float low, float high, float back, float front, Finish finish)
    {
        // A box wholly outside the band comes out with a negative height and is dropped: a
        // skirting up to 0.13 in a band from 1 gives -0.87.
        var box = new Bounds(new(left, MathF.Max(low, bottom), back), new(right, MathF.Min(high, top), front));
        if (box.Size.Y > 0.001f)
            kit.Box(box.Centre, box.Size, finish, 0);
    }
}
