namespace Quarnby.Engine;

internal sealed partial class Painter
{
    /// <summary>Each stretch is a turned box with round ends.</summary>
    public void Paint(Polyline line)
    {
        var toPixels = line.Rect.ToCanvas * Matrix3x2.CreateScale(_unit);
        var width = Math.Max(1, line.Width * new Vector2(toPixels.M11, toPixels.M12).Length());
        var color = Faded(line.Color);
        var points = line.Points;
        for (var i = 1; i < points.Length; i++)
        {
            var from = Vector2.Transform(points[i - 1], toPixels);
            var way = Vector2.Transform(points[i], toPixels) - from;
            var length = way.Length();
            var along = length > 0.001f ? way / length : Vector2.UnitX;
            var across = new Vector2(-along.Y, along.X);
            var quad = new Quad
            {
                Place = new(from - ((along + across) * width / 2), length + width, width),
                Axes = new(along, across.X, across.Y),
                Corners = width / 2,
                Color = color,
                LowerColor = color,
            };
            AddPart(quad, QuadKind.Shape, QuadClass.Rich, -1, -1, length + width + 1, width + 1);
        }
    }
}
