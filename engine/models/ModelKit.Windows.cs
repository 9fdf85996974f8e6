/*
 * Builds a window from a glass panel and thin boxes, all placed relative to the middle of the
 * glass. Panel has a looser size limit than the frame, so from afar the glass remains alone.
 */
namespace Quarnby.Engine;

// What walls have.
public sealed partial class ModelKit
{
    /// <summary>A window in its frame on a wall that faces forward (+z); the point is the middle of the glass on the wall.</summary>
    public void Window(
        Vector3 centre,
        float width,
        float height,
        Finish frame,
        Finish glass,
        int columns = 2,
        int rows = 1,
        bool hasSill = true
    )
    {
        const float border = 0.07f;
        using (At(centre))
        {
            var (x, y) = (width / 2, height / 2);
            Panel(glass, 0.012f, new(-x, -y, 0), new(x, -y, 0), new(x, y, 0), new(-x, y, 0));
            if (Level > 1 || !Shows(width, height))
                return;
            var thin = frame.Flat;
            // The uprights stand 0.005 further out than the crosspieces, whose ends they cover, so
            // the fronts do not flicker.
            foreach (var side in BothSides())
                Box(new(x, 0, 0.02f), new(border, height + border, 0.06f), thin, 0.01f);
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                Box(new(0, y * end, 0.02f), new(width, border, 0.05f), thin, 0.01f);
            // Bars stand only between panes: a width of 1.2 with 3 columns puts them at -0.2 and
            // 0.2.
            for (var i = 1; i < columns; i++)
                Box(new(-x + (width * i / columns), 0, 0.015f), new(border * 0.6f, height, 0.03f), thin, 0);
            for (var i = 1; i < rows; i++)
                Box(new(0, -y + (height * i / rows), 0.015f), new(width, border * 0.6f, 0.03f), thin, 0);
            // The sill's top, at 0.035 below the glass, meets the frame's lower edge.
            if (hasSill)
                Box(new(0, -y - 0.06f, 0.06f), new(width + 0.2f, 0.05f, 0.14f), thin, 0.01f);
        }
    }
}
