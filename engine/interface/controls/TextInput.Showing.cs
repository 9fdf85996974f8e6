namespace Quarnby.Engine;

// The text, its caret and what is marked, as they are seen.
public sealed partial class TextInput
{
    private const float CaretRoom = 4;
    private const double BlinkSeconds = 1.06;

    private double _blinkStart;

    /// <summary>Where the next letter will stand, in pixels.</summary>
    internal Area CaretArea => (Caret.Live ?? Node.Rect).ScreenArea;

    private bool IsRightToLeft => Label.Live is { IsRightToLeft: true };

    private static float LineStep(Label label) => label.FontSize * label.LineHeight;

    private void ShowText()
    {
        Placeholder.Live?.Node.IsActive = Text.Length == 0;
        if (Label.Live is { } label)
        {
            (label.UsesTags, label.Overflows, label.MinFontSize, label.MarkColor) = (false, true, 0, MarkColor);
            label.Text = IsSecret ? new('•', Text.Length) : Text;
            if (HasLines)
                (label.Wraps, label.HeightAlign) = (true, TextHeightAlign.Top);
        }
        MoveTo(_caret, marks: true);
    }

    /// <param name="marks">What lies between here and where the caret last moved freely.</param>
    private void MoveTo(int at, bool marks = false)
    {
        _caret = Math.Min(at, Text.Length);
        if (!marks)
            _anchor = _caret;
        _blinkStart = Time.RealNow;
        Label.Live?.Marked = Focused == this ? Marked : default;
        ShowCaret();
    }

    private void MoveByLines(int lines, bool marks)
    {
        if (Label.Live is not { } label)
            return;
        var (x, line) = label.GapBefore(_caret);
        MoveTo(label.CharacterAt(x, line + lines), marks);
    }

    private int PlaceAt(Vector2 pixel)
    {
        if (Label.Live is not { } label)
            return Text.Length;
        var (point, area) = (label.Rect.ToLocal(pixel), label.Rect.LocalArea);
        return label.CharacterAt(point.X - area.X, HasLines ? (int)((area.Max.Y - point.Y) / LineStep(label)) : 0);
    }

    /// <summary>Where the text stands, and from which side it runs, is known only once it is laid out.</summary>
    private void ShowCaret()
    {
        if (Label.Live is not { } label || Caret.Live is not { } caret)
            return;
        caret.Node.IsActive = Focused == this && (Time.RealNow - _blinkStart) % BlinkSeconds < BlinkSeconds / 2;
        var (x, line) = label.GapBefore(_caret);
        caret.Position = new(x, -line * LineStep(label));
        var room = label.Rect.Size;
        label.Rect.Position = HasLines
            ? new(label.Rect.Position.X, Math.Max(0, ((line + 1) * LineStep(label)) - room.Y))
            : new(IsRightToLeft ? Math.Max(0, CaretRoom - x) : Math.Min(0, room.X - x - CaretRoom), label.Rect.Position.Y);
    }
}
