namespace Quarnby.Engine;

/// <summary>A text, with tags if wanted: <c>&lt;b&gt;</c>, <c>&lt;color=#F2C23D&gt;</c>, <c>&lt;size=75%&gt;</c>.</summary>
public sealed partial class Label : Graphic, IMeasured
{
    /// <summary>Raised each time a label has laid out its text anew.</summary>
    public static Signal<Label> TextChanged { get; } = new();

    public string Text
    {
        get;
        set => this.Set(ref field, value ?? "")?.Changed();
    } = "";

    public Font Font
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = Fonts.Default;
    public FontWeight Weight
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = FontWeight.Medium;
    public float FontSize
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = 20;

    /// <summary>A text that doesn't fit shrinks down to this size first; 0: it keeps its size.</summary>
    public float MinFontSize
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    public TextAlign Align
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }
    public TextHeightAlign HeightAlign
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = TextHeightAlign.Middle;

    /// <summary>Room that the text leaves free at the left of its rectangle.</summary>
    public float LeftMargin
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Words that don't fit go on in the next line; otherwise the line ends in an ellipsis.</summary>
    public bool Wraps
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>What still doesn't fit is shown beyond the edge instead of being cut.</summary>
    public bool Overflows
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>0: as many as fit.</summary>
    public int MaxLines
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>From line to line, as a share of the font size.</summary>
    public float LineHeight
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = 1.35f;

    public bool UsesTags
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    } = true;
    public bool IsUpperCase
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>Shows "1248500" with thin gaps as 1 248 500; the text itself stays as it is.</summary>
    public bool GroupsDigits
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>A sign that isn't drawn, because an icon beside the label says the same; the text itself stays as it is.</summary>
    public char LeftOut
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>
    /// Lays out the characters from the right in the given order. It joins, reorders and mirrors nothing: the text comes
    /// prepared for that.
    /// </summary>
    public bool IsRightToLeft
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    /// <summary>May change the characters before they are laid out.</summary>
    public ITextPreprocessor? Preprocessor
    {
        get;
        set => this.Set(ref field, value)?.Changed();
    }

    public Shadow Shadow
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }
    public float OutlineWidth
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    }
    public Color OutlineColor
    {
        get;
        set => this.Set(ref field, value)?.Redraw();
    } = Color.Black;

    public Label() => CatchesTaps = false;

    /// <summary>Lays out the text now, also if nothing changed, and raises <see cref="TextChanged"/>.</summary>
    public void Rebuild()
    {
        Changed();
        Update();
    }

    /// <summary>The text is laid out again before it is next seen.</summary>
    public void Changed()
    {
        _isStale = true;
        Await();
        Resized();
    }

    protected internal override void Activated()
    {
        base.Activated();
        Await();
    }

    internal override void Paint(Painter painter) => painter.Paint(this);

    [AtStart(StartStage.Clean)]
    private static void Reset() => Waiting.Clear();
}
