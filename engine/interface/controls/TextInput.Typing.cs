using System.Text;

namespace Quarnby.Engine;

// What the keyboard does to the text.
public sealed partial class TextInput
{
    /// <summary>The other end of what is marked.</summary>
    private int _anchor;
    private int _caret;

    private (int From, int To) Marked => (Math.Min(_anchor, _caret), Math.Max(_anchor, _caret));

    private void Take(Stroke stroke)
    {
        if (stroke.Letters.Length > 0)
            Write(stroke.Letters);
        else if (stroke.HasControl && stroke.Key is >= Key.A and <= Key.Z)
            TakeShortcut(stroke.Key);
        else if (stroke.Key is Key.Enter or Key.PadEnter)
            TakeEnter(stroke);
        else
            TakeStep(stroke.Key, stroke.HasShift);
    }

    private void TakeShortcut(Key letter)
    {
        var (from, to) = Marked;
        switch (letter)
        {
            case Key.A:
                MarkAll();
                break;
            case Key.V:
                Write(Clipboard.Text);
                break;
            case Key.C when !IsSecret:
                Clipboard.Text = from < to ? Text[from..to] : Text;
                break;
            case Key.X when !IsSecret && from < to:
                Clipboard.Text = Text[from..to];
                Write("");
                break;
        }
    }

    private void TakeEnter(Stroke stroke)
    {
        Input.Spend(stroke.Key);
        if (HasLines && !stroke.HasControl)
        {
            Write("\n");
            return;
        }
        if (DoublePress.Misses(Node, stroke.Key))
            return;
        Blur();
        Submitted.Raise(Text);
    }

    private void TakeStep(Key key, bool marks)
    {
        var (from, to) = Marked;
        var leavesMark = from < to && !marks;
        switch (key)
        {
            case Key.Backspace:
                Remove(from < to ? from : StepBack(_caret), to);
                break;
            case Key.Delete:
                Remove(from, from < to ? to : StepOn(_caret));
                break;
            case Key.Left or Key.Right when leavesMark:
                MoveTo(key == Key.Left == IsRightToLeft ? to : from);
                break;
            case Key.Left or Key.Right:
                MoveTo(key == Key.Left == IsRightToLeft ? StepOn(_caret) : StepBack(_caret), marks);
                break;
            case Key.Home:
                MoveTo(0, marks);
                break;
            case Key.End:
                MoveTo(Text.Length, marks);
                break;
            case Key.Up or Key.Down when HasLines:
                MoveByLines(key == Key.Up ? -1 : 1, marks);
                break;
        }
    }

    /// <summary>In place of what is marked.</summary>
    private void Write(string typed)
    {
        var accepted = new StringBuilder();
        foreach (var character in typed)
            if ((!char.IsControl(character) || (HasLines && character == '\n')) && Accepts?.Invoke(character) != false)
                accepted.Append(character);
        var (from, to) = Marked;
        if (accepted.Length == 0 && typed.Length > 0)
            return;
        var room = MaxLength > 0 ? Math.Max(0, MaxLength - Text.Length + to - from) : int.MaxValue;
        Replace(from, to, accepted.ToString().Cut(room));
    }

    private void Remove(int from, int to) => Replace(from, to, "");

    private void Replace(int from, int to, string added)
    {
        var text = string.Concat(Text.AsSpan(0, from), added, Text.AsSpan(to));
        _caret = _anchor = from + added.Length;
        Text = text;
        MoveTo(_caret);
    }

    private int StepBack(int at) => Math.Max(0, at > 1 && char.IsLowSurrogate(Text[at - 1]) ? at - 2 : at - 1);

    private int StepOn(int at) => Math.Min(Text.Length, at + 1 < Text.Length && char.IsHighSurrogate(Text[at]) ? at + 2 : at + 1);
}
