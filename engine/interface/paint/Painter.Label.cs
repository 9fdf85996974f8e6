namespace Quarnby.Engine;

internal sealed partial class Painter
{
    public void Paint(Label label)
    {
        var glyphs = label.Glyphs;
        if (glyphs.IsEmpty)
            return;
        var color = Tinted(label.Color, label.Tint);
        if (label.Shadow.Color.A > 0)
            PaintGlyphs(label, glyphs, label.Shadow.Color, new(label.Shadow.Right, -label.Shadow.Down), label.Shadow.Blur, 0);
        if (label.OutlineWidth > 0)
            PaintGlyphs(label, glyphs, label.OutlineColor, default, 0, label.OutlineWidth);
        PaintGlyphs(label, glyphs, color, default, 0, 0);
    }

    private void PaintGlyphs(Label label, ReadOnlySpan<PlacedGlyph> glyphs, Color color, Vector2 shift, float blur, float outline)
    {
        var (rect, unit) = (label.Rect, _unit * _restingScale);
        var (start, matrix) = (rect.LocalArea.Min + shift, rect.ToCanvas);
        var right = new Vector2(matrix.M11, matrix.M12) / _restingScale;
        var up = new Vector2(matrix.M21, matrix.M22) / _restingScale;
        var isAtRest = Vector2.DistanceSquared(right, Vector2.UnitX) < 1e-7f && Vector2.DistanceSquared(up, Vector2.UnitY) < 1e-7f;
        if (isAtRest)
            (right, up) = (Vector2.UnitX, Vector2.UnitY);
        var isPlain = blur > 0 || outline > 0;
        foreach (var glyph in glyphs)
        {
            var point = Vector2.Transform(start + new Vector2(glyph.X, glyph.Y), matrix) * _unit;
            var own = glyph.Color == 0 || isPlain ? Faded(color) : Faded(glyph.Color, color.A);
            if (glyph.Bar > 0)
            {
                PaintBar(glyph, point, right, up, unit, own);
                continue;
            }
            // Whole pixels in height keep the letters' feet sharp; sideways a quarter is fine enough.
            if (isAtRest)
                point = new(MathF.Floor((point.X * 4) + 0.5f) / 4, MathF.Floor(point.Y + 0.5f));
            var spot = Atlas.Glyph(glyph.Face, glyph.Glyph, glyph.Size * unit, isAtRest ? point.X : 0, blur * unit, outline * unit);
            if (spot.Size.X <= 0)
                continue;
            if (isAtRest)
                point.X = MathF.Floor(point.X);
            var quad = new Quad
            {
                Place = new(point + (right * spot.Offset.X) + (up * spot.Offset.Y), spot.Size.X, spot.Size.Y),
                Axes = new(right, up.X, up.Y),
                Picture = spot.Uv,
                Color = own,
            };
            AddGlyph(quad, spot.Page);
        }
    }

    private void PaintBar(in PlacedGlyph glyph, Vector2 point, Vector2 right, Vector2 up, float unit, uint color)
    {
        var (height, rise) = glyph.IsGround ? (1.35f, -0.35f) : (0.07f, 0.27f);
        var thickness = Math.Max(1, MathF.Round(glyph.Size * unit * height));
        var corner = Round(point + (up * (glyph.Size * unit * rise)));
        var quad = new Quad
        {
            Place = new(corner, MathF.Ceiling(glyph.Bar * unit), thickness),
            Axes = new(right, up.X, up.Y),
            Color = color,
            LowerColor = color,
        };
        AddBox(quad);
    }

    private uint Faded(uint color, float alpha) => (color & 0xFFFFFF) | ((uint)((color >> 24) * Maths.Clamp01(alpha * _alpha)) << 24);
}
