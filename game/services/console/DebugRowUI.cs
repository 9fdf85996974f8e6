/*
 * Shows a name and an optional status, and on a click runs the action that the latest Show handed
 * over.
 */
namespace Quarnby;

/// <summary>A button of the console: a category or a command.</summary>
public sealed class DebugRowUI : Widget
{
    public Button button = null!;
    public Label nameText = null!;
    public Label statusText = null!;

    private Action? _press;

    /// <summary>
    /// Listens once and reads _press at the click, so showing the row again swaps its action
    /// without adding a listener.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, () => _press?.Invoke());

    public void Show(string name, string? status, Action press)
    {
        nameText.Text = name;
        statusText.Text = status ?? "";
        statusText.Node.IsActive = status is not null;
        _press = press;
    }
}
