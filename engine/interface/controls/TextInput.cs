using System.Text;

namespace Quarnby.Engine;

/// <summary>A field that the player types into.</summary>
public sealed class TextInput : Control, IHearsTap
{
    private const float CaretRoom = 4;

    private int _caret;
    private double _blinkStart;

    public static TextInput? Focused { get; private set; }

    /// <summary>Shows the text. It slides to keep the caret in sight, so the field around it needs a <see cref="Mask"/>.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while the text is empty.</summary>
    public Label? Placeholder { get; set; }

    /// <summary>A thin image below the label's node, held at its left edge; it blinks while the player types.</summary>
    public Rectangle? Caret { get; set; }

    /// <summary>In characters; 0: no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>The text wraps and slides upward; Enter breaks the line, and Ctrl+Enter submits. The caret is held at the upper left.</summary>
    public bool HasLines { get; set; }

    /// <summary>For a password: it shows as dots and can't be copied.</summary>
    public bool IsSecret { get; set; }

    /// <summary>Refuses single characters, such as letters in a number.</summary>
    public Func<char, bool>? Accepts { get; set; }

    /// <summary>Where the next letter will stand, in pixels.</summary>
    internal Area CaretArea => (Caret.Live ?? Node.Rect).ScreenArea;

    public Signal<string> TextChanged { get; } = new();

    /// <summary>Enter was pressed, or Ctrl+Enter where that breaks lines.</summary>
    public Signal<string> Submitted { get; } = new();

    /// <summary>Escape has ended the typing.</summary>
    public Signal Cancelled { get; } = new();

    public string Text
    {
        get;
        set
        {
            value ??= "";
            if (MaxLength > 0 && value.Length > MaxLength)
                value = CutAt(value, MaxLength);
            if (field == value)
                return;
            field = value;
            _caret = Math.Min(_caret, value.Length);
            ShowText();
            TextChanged.Raise(value);
        }
    } = "";

    public void Focus()
    {
        if (Focused == this || !IsUsable)
            return;
        Focused.Live?.Blur();
        Focused = this;
        Input.WantsText = true;
        // What is typed must not steer the truck.
        Input.HoldBack(this);
        _caret = Text.Length;
        ShowText();
    }

    public void Cancel()
    {
        Blur();
        Cancelled.Raise();
    }

    public void Blur()
    {
        if (Focused != this)
            return;
        Focused = null;
        Input.WantsText = false;
        Input.LetGo(this);
        ShowText();
    }

    protected internal override void Started() => ShowText();

    protected internal override void Deactivated()
    {
        base.Deactivated();
        Blur();
    }

    protected internal override void Frame()
    {
        if (Focused != this)
            return;
        foreach (var pointer in Input.Pointers)
        {
            if (!pointer.WasPressed || Interface.At(pointer.Position)?.Node.IsBelow(Node) == true)
                continue;
            Blur();
            return;
        }
        TakeTyped(Input.Typed);
        TakeKeys();
        Caret.Live?.Node.IsActive = (Time.RealNow - _blinkStart) % 1.06 < 0.53;
    }

    void IHearsTap.Tapped(PointerEvent pointer)
    {
        if (pointer.Button != 0)
            return;
        Focus();
        if (Label.Live is not { } label)
            return;
        var (point, area) = (label.Rect.ToLocal(pointer.Position), label.Rect.LocalArea);
        var line = (int)((area.Max.Y - point.Y) / LineStep(label));
        MoveTo(HasLines ? label.CharacterAt(point.X - area.X, line) : label.CharacterAt(point.X - area.X));
    }

    protected internal override void Confirm() => Focus();

    private void TakeTyped(string typed)
    {
        if (typed.Length == 0)
            return;
        var accepted = new StringBuilder();
        foreach (var character in typed)
            if ((!char.IsControl(character) || (HasLines && character == '\n')) && Accepts?.Invoke(character) != false)
                accepted.Append(character);
        var room = MaxLength > 0 ? Math.Max(0, MaxLength - Text.Length) : int.MaxValue;
        var added = accepted.Length > room ? CutAt(accepted.ToString(), room) : accepted.ToString();
        var at = _caret;
        _caret += added.Length;
        Text = Text.Insert(at, added);
    }

    private void TakeKeys()
    {
        var control = Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl);
        if (control && Input.WasPressed(Key.V))
            TakeTyped(Clipboard.Text);
        if (control && Input.WasPressed(Key.C) && !IsSecret)
            Clipboard.Text = Text;
        if (Input.WasPressed(Key.Backspace) && _caret > 0)
            Remove(StepBack(_caret), _caret);
        if (Input.WasPressed(Key.Delete) && _caret < Text.Length)
            Remove(_caret, StepOn(_caret));
        if (Input.WasPressed(Key.Left) && _caret > 0)
            MoveTo(StepBack(_caret));
        if (Input.WasPressed(Key.Right) && _caret < Text.Length)
            MoveTo(StepOn(_caret));
        if (Input.WasPressed(Key.Home))
            MoveTo(0);
        if (Input.WasPressed(Key.End))
            MoveTo(Text.Length);
        if (HasLines && Input.WasPressed(Key.Up))
            MoveByLines(-1);
        if (HasLines && Input.WasPressed(Key.Down))
            MoveByLines(1);
        if (!Input.Take(Key.Enter) && !Input.Take(Key.PadEnter))
            return;
        if (HasLines && !control)
            TakeTyped("\n");
        else
        {
            Blur();
            Submitted.Raise(Text);
        }
    }

    private void MoveByLines(int lines)
    {
        if (Label.Live is not { } label)
            return;
        var (x, line) = label.GapBefore(_caret);
        MoveTo(label.CharacterAt(x, line + lines));
    }

    private static float LineStep(Label label) => label.FontSize * label.LineHeight;

    private int StepBack(int at) => at > 1 && char.IsLowSurrogate(Text[at - 1]) ? at - 2 : at - 1;

    private int StepOn(int at) => at + 1 < Text.Length && char.IsHighSurrogate(Text[at]) ? at + 2 : at + 1;

    private void Remove(int from, int to)
    {
        _caret = from;
        Text = Text.Remove(from, to - from);
    }

    private void MoveTo(int at)
    {
        _caret = Math.Min(at, Text.Length);
        ShowText();
    }

    /// <summary>Never leaves half of a character that takes two places.</summary>
    private static string CutAt(string text, int length) =>
        length > 0 && char.IsHighSurrogate(text[length - 1]) ? text[..(length - 1)] : text[..length];

    private void ShowText()
    {
        _blinkStart = Time.RealNow;
        Placeholder.Live?.Node.IsActive = Text.Length == 0;
        if (Label.Live is not { } label)
            return;
        label.UsesTags = false;
        label.Overflows = true;
        label.Text = IsSecret ? new('•', Text.Length) : Text;
        if (HasLines)
        {
            label.Wraps = true;
            label.MinFontSize = 0;
            label.HeightAlign = TextHeightAlign.Top;
        }
        if (Caret.Live is not { } caret)
            return;
        caret.Node.IsActive = Focused == this;
        if (HasLines)
            FollowInLines(label, caret);
        else
            FollowInLine(label, caret);
    }

    private void FollowInLines(Label label, Rectangle caret)
    {
        var (x, line) = label.GapBefore(_caret);
        caret.Position = new(x, -line * LineStep(label));
        label.Rect.Position = new(label.Rect.Position.X, Math.Max(0, ((line + 1) * LineStep(label)) - label.Rect.Size.Y));
    }

    private void FollowInLine(Label label, Rectangle caret)
    {
        var reach = label.LengthBefore(_caret);
        caret.Position = new(reach, 0);
        label.Rect.Position = new(Math.Min(0, label.Rect.Width - reach - CaretRoom), label.Rect.Position.Y);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Focused = null;
}
