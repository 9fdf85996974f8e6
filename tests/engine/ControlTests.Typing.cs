namespace Quarnby.Tests;

public partial class ControlTests
{
    [Fact]
    public void Typing_goes_where_the_caret_is_and_never_splits_a_character()
    {
        using var run = new Run();
        var field = Add(Canvas(run), "field", 300, 50, Color.White);
        var label = Add(field, "label").Node.Add<Label>();
        var input = field.Node.Add<TextInput>(i => (i.Label, i.MaxLength) = (label, 8));
        Run.Frames(1);
        Touch(field.ScreenArea.Centre, true);
        Touch(field.ScreenArea.Centre, false);
        Assert.True(TextInput.IsAwaited);

        Input.FeedText("Нефт 😀");
        Run.Frames(1);
        Press(Key.Backspace);
        Press(Key.Left);
        Input.FeedText("ь");
        Run.Frames(1);
        Assert.Equal("Нефть ", input.Text);
        Press(Key.End);
        Input.FeedText("1😀");
        Run.Frames(1);
        Assert.Equal("Нефть 1", input.Text);
        Press(Key.Enter);
        Assert.Null(TextInput.Focused);
    }

    /// <summary>The window has a shortcut, a field that can be selected, and one that searches.</summary>
    [Theory]
    [InlineData(Key.Y, false, "", "")]
    [InlineData(Key.A, false, "", "aa")]
    [InlineData(Key.Y, true, "yy", "")]
    public void What_a_key_writes_goes_to_the_selected_field_else_to_the_shortcut_else_to_the_search(
        Key key,
        bool isSelected,
        string written,
        string searched
    )
    {
        using var run = new Run();
        var window = Add(Canvas(run), "window");
        window.Node.Add<Shortcut>();
        TextInput Field(string name) => Add(window, name, 300, 50, Color.White).Node.Add<TextInput>();
        var (field, search) = (Field("field"), Field("search"));
        window.Node.Add<Modal>(modal => modal.SearchField = search);
        Run.Frames(1);
        Interface.Selected = isSelected ? field : null;
        Assert.True(TextInput.IsAwaited);

        Input.FeedKey(key, true);
        for (var repeats = 0; repeats < 2; repeats++)
        {
            Input.FeedText(key.ToString().ToLowerInvariant());
            Run.Frames(1);
        }
        Input.FeedKey(key, false);
        Run.Frames(1);
        Assert.Equal((written, searched), (field.Text, search.Text));
    }

    private sealed class Shortcut : Component
    {
        protected override void Frame()
        {
            if (Modal.LetsKeysReach(Node))
                Input.Take(Key.Y);
        }
    }

    [Fact]
    public void A_window_that_comes_while_the_player_types_takes_the_keys()
    {
        using var run = new Run();
        var canvas = Canvas(run);
        var field = Add(canvas, "field", 300, 50, Color.White);
        var input = field.Node.Add<TextInput>(i => i.Label = Add(field, "label").Node.Add<Label>());
        Run.Frames(1);
        input.Focus();
        Add(canvas, "window").Node.Add<Modal>();
        Assert.False(TextInput.IsAwaited);
    }

    [Fact]
    public void A_password_is_not_copied_and_a_field_takes_only_what_it_accepts()
    {
        using var run = new Run();
        var field = Add(Canvas(run), "field", 300, 50, Color.White);
        var input = field.Node.Add<TextInput>(i => (i.Label, i.IsSecret) = (Add(field, "label").Node.Add<Label>(), true));
        input.Accepts = char.IsAsciiLetter;
        Run.Frames(1);
        Touch(field.ScreenArea.Centre, true);
        Touch(field.ScreenArea.Centre, false);
        Input.FeedText("op en1");
        Run.Frames(1);
        Clipboard.Text = "";
        Input.FeedKey(Key.LeftControl, true);
        foreach (var key in (Key[])[Key.A, Key.C, Key.X])
            Press(key);
        Input.FeedKey(Key.LeftControl, false);
        Assert.Equal(("open", ""), (input.Text, Clipboard.Text));
        input.IsSecret = false;
        Input.FeedKey(Key.LeftControl, true);
        Press(Key.X);
        Assert.Equal(("", "open"), (input.Text, Clipboard.Text));
    }
}
