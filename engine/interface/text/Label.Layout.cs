/*
 * Turns a label's text into placed glyphs, and does so late: a change queues the label, and the
 * work is done in UpdateWaiting or when someone reads a result such as Glyphs or IsCut. Update
 * reads the letters if they are stale, then Place chooses a size, breaks the lines and sets the
 * letters from the top down, with y growing upward. Letters hold their widths as shares of the
 * font size, so a new size needs no new reading.
 */
using System.Runtime.InteropServices;

namespace Quarnby.Engine;

// From the text to glyphs with places. Worked out again only when the text, a setting or the room changes.
public sealed partial class Label
{
    /// <summary>Letters of fewer pixels can't be read.</summary>
    private const float ReadablePixels = 10;

    /// <summary>So far may a small text grow on a small screen, for all to stay in its place.</summary>
    private const float LargestGrown = 20;

    private static readonly List<Label> Waiting = [];
    /// <summary>
    /// Shared by all labels and overwritten by each BreakLines, so break the lines first and use
    /// them before another label is measured or laid out.
    /// </summary>
    private static readonly List<TextLine> Lines = [];

    private readonly List<Letter> _letters = [];
    private readonly List<PlacedGlyph> _glyphs = [];
    private readonly List<PlacedGlyph> _marks = [];
    private readonly List<(Range Head, bool IsCut, Range Tail)> _shown = [];
    private bool _isStale = true,
        _isWaiting,
        _isRebuilt;
    /// <summary>
    /// The room of the last layout. NaN equals nothing, not even itself, so it forces the next
    /// Update to place the letters.
    /// </summary>
    private Vector2 _placedIn = new(float.NaN);

    internal ReadOnlySpan<PlacedGlyph> Glyphs
    {
        get
        {
            Update();
            return CollectionsMarshal.AsSpan(_glyphs);
        }
    }

    /// <summary>The size that the text is really shown at, after it had to shrink.</summary>
    public float ShownFontSize
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>Where a unit is only half a pixel, small texts ask for more room, and shrink again if there is none.</summary>
    private float WantedSize
    {
        get
        {
            // Growing is for labels with a MinFontSize, since FittingSize can shrink no others
            // again. At 0.8 pixels per unit, size 12 gives 9.6 pixels and is raised to 10 / 0.8 =
            // 12.5; at 0.4 the result would be 25 and stops at 20.
            if (FontSize >= LargestGrown || MinFontSize <= 0 || FontSize * Interface.PixelsPerUnit >= ReadablePixels)
                return FontSize;
            var isInWorld = Node.GetInParents<Canvas>() is { Root.IsInWorld: true };
            return isInWorld ? FontSize : Math.Min(ReadablePixels / Interface.PixelsPerUnit, LargestGrown);
        }
    }

    /// <summary>True when not all of the text fits.</summary>
    public bool IsCut
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>True when a word doesn't fit into a line even at the smallest size.</summary>
    public bool SplitsWord
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>What the player reads, line by line.</summary>
    public IReadOnlyList<string> ShownLines
    {
        get
        {
            Update();
            return _shown.ConvertAll(line => Spelled(line.Head) + (line.IsCut ? "…" : "") + Spelled(line.Tail));

            string Spelled(Range letters) => string.Concat(_letters[letters].Select(static l => char.ConvertFromUtf32(l.Rune)));
        }
    }

    /// <summary>The room that the whole text takes, wrapped at a width if it wraps.</summary>
    public Vector2 MeasureText(float width = float.PositiveInfinity)
    {
        // Measures at the wanted size, before any shrinking. Reading the letters here doesn't
        // swallow the signal: _isRebuilt stays set until the next Update.
        ReadLetters();
        var size = WantedSize;
        var height = BreakLines(Wraps ? width - LeftMargin : float.PositiveInfinity, size);
        var widest = 0f;
        foreach (var line in Lines)
            widest = Math.Max(widest, line.Width * size);
        return new(LeftMargin + widest, height);
    }

    /// <summary>
    /// Widths go up to the next quarter: 33.1 becomes 33.25. The height depends on the present
    /// width, so that must be settled first.
    /// </summary>
    float IMeasured.Measure(int axis)
        // Rounded up, for the last letter must not fall to a rounding of the room around.
        =>
        axis == 0 ? MathF.Ceiling((MeasureText().X + 0.01f) * 4) / 4 : MeasureText(Rect.Size.X).Y;

    /// <summary>Lays out what has changed in this frame, and lets others know.</summary>
    internal static void UpdateWaiting()
    {
        // Counts by index because handlers of TextChanged may change other labels, which then join
        // the end of the list and are still laid out in this pass. The flag falls before the
        // update so that a label can queue again.
        for (var i = 0; i < Waiting.Count; i++)
        {
            Waiting[i]._isWaiting = false;
            if (Waiting[i].IsActiveAndEnabled)
                Waiting[i].Update();
        }
        Waiting.Clear();
    }

    private void Await()
    {
        // A label without a node is queued by Activated later.
        if (_isWaiting || Node is null)
            return;
        _isWaiting = true;
        Waiting.Add(this);
    }

    private void Update()
    {
        ReadLetters();
        var room = Rect.Size;
        if (room != _placedIn)
        {
            _placedIn = room;
            Place(room with { X = room.X - LeftMargin });
        }
        if (!_isRebuilt)
            return;
        // Lowered before the signal, so a handler that reads Glyphs doesn't raise it again. A new
        // room alone places the letters anew without a signal.
        _isRebuilt = false;
        TextChanged.Raise(this);
    }

    private void ReadLetters()
    {
        if (!_isStale)
            return;
        _isStale = false;
        _isRebuilt = true;
        _placedIn = new(float.NaN);
        _letters.Clear();
        new LetterReader(this, _letters).Read(Preprocessor?.PreprocessText(Text) ?? Text);
    }

    private void Place(Vector2 room)
    {
        _glyphs.Clear();
        _marks.Clear();
        _shown.Clear();
        var size = FittingSize(room);
        // Needed although FittingSize has broken lines too: it leaves those of the last size it
        // tried, which may not be the one it returned.
        var height = BreakLines(Wraps ? room.X : float.PositiveInfinity, size);
        var count = LinesShown(room.Y, height, size);
        (ShownFontSize, IsCut, SplitsWord) = (size, count < Lines.Count, Lines.Exists(static line => line.SplitsWord));
        // Lines that are dropped must not count when the rest is aligned.
        if (count < Lines.Count)
            height = HeightOf(count, size);
        var top = HeightAlign switch
        {
            TextHeightAlign.Top => room.Y,
            TextHeightAlign.Bottom => height,
            _ => (room.Y + height) / 2,
        };
        for (var i = 0; i < count; i++)
        {
            var line = Lines[i];
            var lineHeight = line.Size * size * LineHeight;
            var face = Font.Face(Weight);
            // Centres the span from ascent to descent in the line. With ascent 0.9, descent 0.3,
            // size 20 and a line height of 27, the baseline lies (27 + 12) / 2 = 19.5 below the
            // top, which leaves 1.5 free above and below.
            var baseline = top - ((lineHeight + ((face.Ascent - face.Descent) * line.Size * size)) / 2);
            PlaceLine(line, room.X, baseline, size, isLast: i == Lines.Count - 1, goesOn: i == count - 1 && count < Lines.Count);
            top -= lineHeight;
        }
        // Marks go first, to lie beneath the letters.
        _glyphs.InsertRange(0, _marks);
    }

    /// <summary>Shrinks step by step as long as the text doesn't fit, and further if that keeps its words whole.</summary>
    private float FittingSize(Vector2 room)
    {
        var size = WantedSize;
        if (MinFontSize <= 0)
            return size;
        float? withSplitWords = null;
        while (true)
        {
            var height = BreakLines(Wraps ? room.X : float.PositiveInfinity, size);
            var (fits, splitsWord) = (!Wraps || (height <= room.Y + 0.5f && (MaxLines == 0 || Lines.Count <= MaxLines)), false);
            foreach (var line in Lines)
            {
                fits &= line.Width * size <= room.X + 0.01f;
                splitsWord |= line.SplitsWord;
            }
            if (fits && !splitsWord)
                return size;
            // Remembers the largest size that fits with a split word. If 18 fits so and 15 keeps
            // the words whole, 15 wins; if they are split even at the smallest size, it returns to
            // 18.
            if (fits)
                withSplitWords ??= size;
            if (size <= MinFontSize)
                return withSplitWords ?? size;
            size = Math.Max(size - 1, MinFontSize);
        }
    }

    private int LinesShown(float room, float height, float size)
    {
        var count = MaxLines > 0 ? Math.Min(MaxLines, Lines.Count) : Lines.Count;
        if (Overflows || !Wraps || height <= room + 0.5f)
            return count;
        // One line stays even where the room is too low for it.
        while (count > 1 && HeightOf(count, size) > room + 0.5f)
            count--;
        return count;
    }

    private float HeightOf(int lines, float size)
    {
        var height = 0f;
        for (var i = 0; i < lines; i++)
            height += Lines[i].Size * size * LineHeight;
        return height;
    }

    private float BreakLines(float width, float size)
    {
        Lines.Clear();
        // The breaker works in shares of the font size: 300 units at size 20 are 15. The small
        // extra keeps a line that fits exactly from breaking through rounding.
        LineBreaker.Break(_letters, (width / size) + 0.001f, Lines);
        return HeightOf(Lines.Count, size);
    }

    private void PlaceLine(TextLine line, float room, float baseline, float size, bool isLast, bool goesOn)
    {
        var (end, width) = (line.End, line.Width * size);
        (int Start, int End) tail = default;
        Letter? ellipsis = null;
        if (!Overflows && (goesOn || width > room + 0.01f))
        {
            ellipsis = Ellipsis(line);
            (end, tail, width) = Cut(line, room - (ellipsis.Value.Advance * size), size);
            width += ellipsis.Value.Advance * size;
            IsCut = true;
        }
        var x = Align switch
        {
            TextAlign.Centre or TextAlign.Geometry => (room - width) / 2,
            TextAlign.Right => room - width,
            _ => IsRightToLeft && Align != TextAlign.Left ? room - width : 0,
        };
        x += LeftMargin;
        var gap = SpaceToSpread(line, end, room - width, isLast);
        // From right to left the pen starts at the right edge of the line and PlaceLetter moves it
        // left.
        if (IsRightToLeft)
            x += width;
        for (var i = line.Start; i < end; i++)
            PlaceLetter(_letters[i], ref x, baseline, size, gap);
        _shown.Add((line.Start..end, ellipsis is not null, tail.Start..tail.End));
        if (ellipsis is { } dots)
            PlaceLetter(dots, ref x, baseline, size, 0);
        for (var i = tail.Start; i < tail.End; i++)
            PlaceLetter(_letters[i], ref x, baseline, size, 0);
    }

    private void PlaceLetter(in Letter letter, ref float x, float baseline, float size, float gap)
    {
        // A glyph's x is its left edge, so the pen moves before placing when running left, and
        // after it when running right. A space draws no glyph but may carry a mark or a strike,
        // whose bar spans the widened gap too.
        var advance = (letter.Advance * size) + (letter.IsSpace ? gap : 0);
        if (IsRightToLeft)
            x -= advance;
        PlaceMark(letter, x, baseline, size);
        if (!letter.IsSpace)
            _glyphs.Add(new(letter.Face, letter.Glyph, x, baseline, letter.Size * size, letter.Color));
        if (letter.IsStruck)
            _glyphs.Add(new(letter.Face, 0, x, baseline, letter.Size * size, letter.Color, Bar: advance));
        if (!IsRightToLeft)
            x += advance;
    }

    private float SpaceToSpread(TextLine line, int end, float spare, bool isLast)
    {
        // Flush spreads the last line as well, Justified doesn't. A spare width of 30 over three
        // spaces adds 10 to each.
        if (spare <= 0 || (Align != TextAlign.Flush && (Align != TextAlign.Justified || isLast)))
            return 0;
        var spaces = 0;
        for (var i = line.Start; i < end; i++)
            if (_letters[i].IsSpace)
                spaces++;
        return spaces == 0 ? 0 : spare / spaces;
    }
}
