using System.Text.RegularExpressions;

namespace Quarnby;

/// <summary>The face of the developer's console: the categories of <see cref="DebugManager"/>, and the commands of one.</summary>
public sealed partial class DebugPanelUI : WindowPanel
{
    public RowList<DebugRowUI> categoryButtons = null!;
    public RowList<DebugRowUI> commandButtons = null!;
    public ScrollView commandsScroll = null!;
    public TimedMessage message = null!;
    public float messageDuration = 2;
    public Color normalCategoryColor = new(0.3f, 0.3f, 0.3f);
    public Color selectedCategoryColor = new(0.2f, 0.5f, 0.3f);
    public Color errorColor = new(0.8f, 0.2f, 0.2f);
    public Color successColor = new(0.2f, 0.7f, 0.3f);

    private string? _currentCategory;

    public Label headerText => window.title;
    public Label messageText => message.text;

    public void Toggle() => Toggle(Open);

    public void Open()
    {
        ShowWindow();
        RefreshCurrentCategory();
    }

    /// <summary>Goes back to the first category. A closed panel builds nothing, for commands come by the hundred.</summary>
    public void RefreshCommands()
    {
        _currentCategory = DebugManager.Instance?.GetAllCommands().Keys.FirstOrDefault();
        if (IsOpen)
            RefreshCurrentCategory();
    }

    public void ShowMessage(string text, bool isError) =>
        message.Show(Drawable(text), messageDuration, isError ? errorColor : successColor);

    private void ShowCategory(string category)
    {
        _currentCategory = category;
        commandsScroll.Progress = 0;
        RefreshCurrentCategory();
    }

    private void RefreshCurrentCategory()
    {
        if (_currentCategory is null || DebugManager.Instance?.GetAllCommands() is not { } categories)
            return;
        headerText.Text = $"{Loc.Get("debug_menu_title")} - {Drawable(_currentCategory)}";
        categoryButtons.Show(categories.Keys, FillCategoryButton);
        commandButtons.Show(categories[_currentCategory], FillCommandButton);
    }

    private void FillCategoryButton(DebugRowUI row, string category)
    {
        row.Show(Drawable(category), status: null, () => ShowCategory(category));
        row.button.BaseColor = category == _currentCategory ? selectedCategoryColor : normalCategoryColor;
    }

    private void FillCommandButton(DebugRowUI row, DebugManager.DebugCommand command) =>
        row.Show(Drawable(command.Name), command.StatusGetter?.Invoke() is { } status ? Drawable(status) : null, () => Execute(command));

    private void Execute(DebugManager.DebugCommand command)
    {
        command.Action?.Invoke();
        // A window that the command has opened takes the keys, and would lie unseen below the console.
        if (Modal.Topmost != window.modal)
            Close();
        else
            RefreshCurrentCategory();
    }

    /// <summary>Our letters have no emoji. The names keep theirs, for a category is known by its name.</summary>
    private static string Drawable(string text) => Emoji().Replace(text, "").Trim();

    [GeneratedRegex(@"[\p{Cs}\u2300-\u23FF\u2600-\u2712\u2714-\u27BF\u2B00-\u2BFF\u200D\uFE0F]+ ?")]
    private static partial Regex Emoji();
}
