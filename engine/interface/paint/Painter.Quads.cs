namespace Quarnby.Engine;

// From painted quads to drawn ones: large boxes fall into cheap insides and dear edges, and what no mask touches forgets it.
internal sealed partial class Painter
{
    /// <summary>Boxes with fewer pixels aren't worth the pieces.</summary>
    private const float LeastPixels = 2500;

    /// <summary>Of each clip: where it surely shows everything, and beyond which it shows nothing.</summary>
    private readonly List<(Area Whole, Area Bounds)> _clipAreas = [];

    private static readonly Area Everywhere = Area.Between(new(-1e9f), new(1e9f));

    private void AddGlyph(Quad quad, AtlasPage page) =>
        Add(quad, QuadKind.Glyph, page, page == AtlasPage.Masks ? QuadClass.Glyph : QuadClass.Rich, new(0, 0, quad.Place.Z, quad.Place.W));

    private void AddPicture(Quad quad, QuadKind kind, AtlasPage page) =>
        Add(quad, kind, page, QuadClass.Rich, new(0, 0, quad.Place.Z, quad.Place.W));

    /// <summary>A map may be far larger than the mask that it is seen through, and a hidden pixel costs as much as a shown one.</summary>
    private void AddOwnPicture(Quad quad, QuadKind kind, Sprite sprite)
    {
        var part = new Area(0, 0, quad.Place.Z, quad.Place.W);
        if (_clip > 0 && IsFlat(quad))
        {
            var shown = _clipAreas[_clip].Bounds.Grown(1);
            part = part.Within(shown with { X = shown.X - quad.Place.X, Y = shown.Y - quad.Place.Y });
        }
        quad.Picture = new(part.X, part.Y, part.Max.X, part.Max.Y);
        Add(quad, kind, AtlasPage.Own, QuadClass.Rich, part, sprite);
    }

    private void AddBox(Quad quad, QuadKind kind = QuadKind.Shape)
    {
        var (width, height) = (quad.Place.Z, quad.Place.W);
        var edge = Math.Max(MathF.Ceiling(quad.Corners), quad.Border);
        if (kind != QuadKind.Shape || !IsFlat(quad))
        {
            // A slanting edge is smoothed a little beyond the box.
            AddPart(quad, kind, QuadClass.Rich, -1, -1, width + 1, height + 1);
            return;
        }
        if (edge == 0)
        {
            AddPart(quad, kind, QuadClass.Flat, 0, 0, width, height);
            return;
        }
        if (width * height < LeastPixels || width < edge * 2 || height < edge * 2)
        {
            AddPart(quad, kind, QuadClass.Rich, 0, 0, width, height);
            return;
        }
        AddEdges(quad, width, height, edge);
        if ((quad.Color | quad.LowerColor) >> 24 == 0)
            return;
        var border = quad.Border;
        AddPart(quad, kind, QuadClass.Flat, border, edge, width - border, height - edge);
        AddPart(quad, kind, QuadClass.Flat, edge, border, width - edge, edge);
        AddPart(quad, kind, QuadClass.Flat, edge, height - edge, width - edge, height - border);
    }

    private void AddEdges(in Quad quad, float width, float height, float edge)
    {
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, 0, 0, edge, edge);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, width - edge, 0, width, edge);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, 0, height - edge, edge, height);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, width - edge, height - edge, width, height);
        var border = quad.Border;
        if (border == 0)
            return;
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, 0, edge, border, height - edge);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, width - border, edge, width, height - edge);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, edge, 0, width - edge, border);
        AddPart(quad, QuadKind.Shape, QuadClass.Rich, edge, height - border, width - edge, height);
    }

    /// <summary>Four strips: there is no shadow below the element itself.</summary>
    private void AddShadow(Quad quad, Vector2 shift)
    {
        var (width, height, reach) = (quad.Place.Z, quad.Place.W, MathF.Ceiling(quad.Blur));
        (quad.Border, quad.Fill) = (shift.X, shift.Y);
        var inside = MathF.Ceiling(quad.Corners * 0.3f) + 1;
        float left = inside - shift.X,
            right = width - inside - shift.X,
            low = inside - shift.Y,
            high = height - inside - shift.Y;
        if (left >= right || low >= high)
        {
            AddPart(quad, QuadKind.Shadow, QuadClass.Rich, -reach, -reach, width + reach, height + reach);
            return;
        }
        AddPart(quad, QuadKind.Shadow, QuadClass.Rich, -reach, -reach, width + reach, low);
        AddPart(quad, QuadKind.Shadow, QuadClass.Rich, -reach, high, width + reach, height + reach);
        AddPart(quad, QuadKind.Shadow, QuadClass.Rich, -reach, low, left, high);
        AddPart(quad, QuadKind.Shadow, QuadClass.Rich, right, low, width + reach, high);
    }

    /// <summary>On the screen and upright: its edges lie between pixels already.</summary>
    private bool IsFlat(in Quad quad) => !_isInWorld && quad.Axes == Quad.Upright;

    private void AddPart(Quad quad, QuadKind kind, QuadClass work, float left, float low, float right, float high)
    {
        if (right <= left || high <= low)
            return;
        quad.Picture = new(left, low, right, high);
        Add(quad, kind, AtlasPage.None, work, Area.Between(new(left, low), new(right, high)));
    }

    private void Add(Quad quad, QuadKind kind, AtlasPage page, QuadClass work, Area part, Sprite? own = null)
    {
        var bounds = BoundsOf(quad, part);
        var clip = _clip;
        if (clip > 0)
        {
            var (whole, most) = _clipAreas[clip];
            if (!most.Overlaps(bounds))
                return;
            if (whole.Contains(bounds.Min) && whole.Contains(bounds.Max))
                clip = 0;
            else if (work == QuadClass.Flat && whole.Overlaps(bounds))
            {
                AddAround(quad, kind, part, whole);
                return;
            }
            else
                work = QuadClass.Rich;
        }
        if (work == QuadClass.Rich && clip == 0 && page == AtlasPage.None)
            work = kind switch
            {
                QuadKind.Shape or QuadKind.Shadow => QuadClass.Box,
                QuadKind.Ring => QuadClass.Ring,
                _ => work,
            };
        quad.SetFlags(kind, page, clip);
        _quads.Add(quad, work, bounds, own);
    }

    /// <summary>Cuts a flat box at the border of what a mask surely shows; only the strips outside need to ask it.</summary>
    private void AddAround(in Quad quad, QuadKind kind, Area part, Area whole)
    {
        var inner = part.Within(new(whole.X - quad.Place.X, whole.Y - quad.Place.Y, whole.Width, whole.Height));
        var clip = _clip;
        _clip = 0;
        AddPart(quad, kind, QuadClass.Flat, inner.X, inner.Y, inner.Max.X, inner.Max.Y);
        _clip = clip;
        AddPart(quad, kind, QuadClass.Rich, part.X, part.Y, part.Max.X, inner.Y);
        AddPart(quad, kind, QuadClass.Rich, part.X, inner.Max.Y, part.Max.X, part.Max.Y);
        AddPart(quad, kind, QuadClass.Rich, part.X, inner.Y, inner.X, inner.Max.Y);
        AddPart(quad, kind, QuadClass.Rich, inner.Max.X, inner.Y, part.Max.X, inner.Max.Y);
    }

    private static Area BoundsOf(in Quad quad, Area part)
    {
        var corner = new Vector2(quad.Place.X, quad.Place.Y);
        if (quad.Axes == Quad.Upright)
            return new(corner.X + part.X, corner.Y + part.Y, part.Width, part.Height);
        Vector2 right = new(quad.Axes.X, quad.Axes.Y),
            up = new(quad.Axes.Z, quad.Axes.W);
        var centre = corner + (right * part.Centre.X) + (up * part.Centre.Y);
        var reach = (Vector2.Abs(right) * part.Width / 2) + (Vector2.Abs(up) * part.Height / 2);
        return Area.Between(centre - reach, centre + reach);
    }

    private void RememberClip(Box box, float corners, bool hasPicture)
    {
        var (whole, most) = _clipAreas[_clip];
        var reach = (Vector2.Abs(box.Right) * box.Size.X / 2) + (Vector2.Abs(box.Up) * box.Size.Y / 2);
        most = most.Within(Area.Between(box.Centre - reach, box.Centre + reach));
        var inside = corners > 0 ? MathF.Ceiling(corners * 0.3f) + 1 : 0;
        whole =
            hasPicture || !box.IsUpright
                ? default
                : whole.Within(Area.Between(box.Corner + new Vector2(inside), box.Corner + box.Size - new Vector2(inside)));
        _clipAreas.Add((whole, most));
    }
}
