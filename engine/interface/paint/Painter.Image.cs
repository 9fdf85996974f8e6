namespace Quarnby.Engine;

internal sealed partial class Painter
{
    public void Paint(Image image)
    {
        if (image.FillKind != ImageFill.Whole && image.FillAmount <= 0)
            return;
        var box = BoxOf(image.Rect);
        if (box.Size.X <= 0 || box.Size.Y <= 0)
            return;
        var color = Tinted(image.Color, image.Tint);
        if (image.Sprite is { IsDestroyed: false } sprite)
        {
            if (sprite.Border != default)
            {
                PaintSliced(image, sprite, box, color);
                return;
            }
            if (image.KeepsAspect)
                box = Fitted(box, (float)sprite.Width / sprite.Height);
        }
        else
            sprite = null;

        var unit = _unit * _restingScale;
        var corners = Math.Min(image.Corners * unit, Math.Min(box.Size.X, box.Size.Y) / 2);
        if (image.Shadow.Color.A > 0)
            PaintShadow(image.Shadow, box, corners, unit);
        if (image.FrameWidth > 0)
            PaintFrame(image, box, corners, LineOf(image.FrameWidth, unit));
        if (image.FillKind == ImageFill.Bar)
            box = Shortened(box, image.FillAmount, corners);

        var quad = new Quad
        {
            Place = new(box.Corner, box.Size.X, box.Size.Y),
            Axes = new(box.Right, box.Up.X, box.Up.Y),
            Corners = corners,
            Border = LineOf(image.BorderWidth, unit),
            Fill = Maths.Clamp01(image.FillAmount),
            Color = Faded(color),
            LowerColor = Faded(image.LowerColor is { } lower ? Tinted(lower, image.Tint) : color),
            BorderColor = Faded(Tinted(image.BorderColor, image.Tint)),
        };
        var kind = image.FillKind switch
        {
            ImageFill.Ring => QuadKind.Ring,
            ImageFill.Sector => QuadKind.Sector,
            _ => QuadKind.Shape,
        };
        if ((quad.Color | quad.LowerColor | quad.BorderColor) >> 24 == 0)
            return;
        if (sprite is null)
            AddBox(quad, kind);
        else
            PaintPicture(quad, kind, sprite);
    }

    private void PaintPicture(Quad quad, QuadKind kind, Sprite sprite)
    {
        if (!_takesAllPictures && !Pictures.IsReady(sprite))
        {
            // It comes in one of the next frames.
            _canvas.IsPictureStale = true;
            return;
        }
        if (sprite.HasOwnTexture)
        {
            AddOwnPicture(quad, kind, sprite);
            return;
        }
        var spot = Atlas.Picture(sprite, quad.Place.Z, quad.Place.W);
        if (spot.Size.X <= 0)
            return;
        quad.Picture = spot.Uv;
        // An icon is drawn like a letter.
        if (spot.Page == AtlasPage.Masks && kind == QuadKind.Shape && quad is { Corners: 0, Border: 0 } && quad.Color == quad.LowerColor)
            AddGlyph(quad, spot.Page);
        else
            AddPicture(quad, kind, spot.Page);
    }

    private static float LineOf(float units, float unit) => units <= 0 ? 0 : Math.Max(1, MathF.Round(units * unit));

    private void PaintShadow(Shadow shadow, Box box, float corners, float unit)
    {
        var shift = new Vector2(shadow.Right, -shadow.Down) * unit;
        var corner = box.Corner + (box.Right * shift.X) + (box.Up * shift.Y);
        var quad = new Quad
        {
            Place = new(corner, box.Size.X, box.Size.Y),
            Axes = new(box.Right, box.Up.X, box.Up.Y),
            Corners = corners,
            Blur = Math.Max(1, shadow.Blur * unit),
            Color = Faded(shadow.Color),
        };
        AddShadow(quad, shift);
    }

    private void PaintFrame(Image image, Box box, float corners, float width)
    {
        var quad = new Quad
        {
            Place = new(box.Corner - ((box.Right + box.Up) * width), box.Size.X + (2 * width), box.Size.Y + (2 * width)),
            Axes = new(box.Right, box.Up.X, box.Up.Y),
            Corners = corners > 0 ? corners + width : 0,
            Border = width,
            BorderColor = Faded(image.FrameColor),
        };
        AddBox(quad);
    }

    /// <summary>A bar that has begun is at least as long as its round ends.</summary>
    private static Box Shortened(Box box, float share, float corners) =>
        box with
        {
            Size = box.Size with { X = Math.Clamp(box.Size.X * share, Math.Min(corners * 2, box.Size.X), box.Size.X) },
        };

    private static Box Fitted(Box box, float aspect)
    {
        var size =
            box.Size.X > box.Size.Y * aspect ? new Vector2(box.Size.Y * aspect, box.Size.Y) : new Vector2(box.Size.X, box.Size.X / aspect);
        var spare = (box.Size - size) / 2;
        if (box.IsUpright)
            (spare, size) = (Round(spare), Round(size));
        return box with { Corner = box.Corner + (box.Right * spare.X) + (box.Up * spare.Y), Size = size };
    }

    /// <summary>Nine pieces: the corners keep their size, the rest stretches.</summary>
    private void PaintSliced(Image image, Sprite sprite, Box box, Color color)
    {
        var scale = _unit * _restingScale * 100 / sprite.PixelsPerUnit;
        var spot = Atlas.Picture(sprite, sprite.Width * scale, sprite.Height * scale);
        if (spot.Size.X <= 0)
            return;
        Span<float> x = stackalloc float[4],
            y = stackalloc float[4],
            u = stackalloc float[4],
            v = stackalloc float[4];
        Cut(x, u, box.Size.X, sprite.Border.Left * scale, sprite.Border.Right * scale, spot.Uv.X, spot.Uv.Z, spot.Size.X);
        Cut(y, v, box.Size.Y, sprite.Border.Bottom * scale, sprite.Border.Top * scale, spot.Uv.Y, spot.Uv.W, spot.Size.Y);
        for (var i = 0; i < 9; i++)
        {
            int column = i % 3,
                row = i / 3;
            var quad = new Quad
            {
                Place = new(box.Corner + (box.Right * x[column]) + (box.Up * y[row]), x[column + 1] - x[column], y[row + 1] - y[row]),
                Axes = new(box.Right, box.Up.X, box.Up.Y),
                Picture = new(u[column], v[row], u[column + 1], v[row + 1]),
                Color = Faded(color),
            };
            if (quad.Place.Z <= 0 || quad.Place.W <= 0)
                continue;
            AddGlyph(quad, spot.Page);
        }
    }

    private static void Cut(Span<float> at, Span<float> from, float length, float first, float last, float start, float end, float pixels)
    {
        // Borders that don't fit share what there is.
        var squeeze = Math.Min(1, length / Math.Max(1, first + last));
        at[0] = 0;
        at[1] = MathF.Round(first * squeeze);
        at[2] = length - MathF.Round(last * squeeze);
        at[3] = length;
        from[0] = start;
        from[1] = start + ((end - start) * first / pixels);
        from[2] = end - ((end - start) * last / pixels);
        from[3] = end;
    }
}
