using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Opens a window, goes over each of its pages with one device, and closes it. Only tabs and the way out are pressed.</summary>
internal sealed partial class WindowVisit(Stage stage, WindowSample sample, Hands hands)
{
    private const double Settling = 0.3,
        LongestFade = 2;
    private const int MostStacked = 5;

    /// <summary>The main menu is a window that never closes.</summary>
    private readonly Modal? _below = Modal.Topmost;
    private Modal _window = null!;

    public List<string> Faults { get; } = [];
    public List<Modal> Seen { get; } = [];

    /// <summary>Takes a picture of each page, reads its texts and leaves its controls alone.</summary>
    public ContactSheet? Sheet { get; init; }

    private bool IsOpen => Scenes.FindAll<WindowPanel>().Exists(p => sample.PanelType.IsInstanceOfType(p) && p.IsOpen);

    public void Make(bool isFirst)
    {
        try
        {
            if (isFirst)
                sample.Fill(stage);
            if (Open())
                GoOverPages();
        }
        catch (Exception failure)
        {
            Faults.Add($"{failure.Message} {failure.StackTrace?.Split('\n')[0].Trim()}");
        }
        Close();
    }

    private bool Open()
    {
        sample.Open(stage);
        stage.Run(Settling);
        if (!IsOpen || Modal.Topmost is not { } top)
        {
            Faults.Add($"it doesn't open; say how in a WindowSample<{sample.PanelType.Name}> in its feature's folder of tests/");
            return false;
        }
        _window = top;
        Seen.AddRange(Scenes.FindAll<Modal>());
        AwaitFade(top);
        if (hands == Hands.Gamepad)
            FindSelection(top);
        return true;
    }

    private void GoOverPages()
    {
        GoOverPage();
        // Tabs may bring further tabs.
        HashSet<Button> pressed = [.. All<TabBar>().Select(static bar => bar.tabs.ElementAtOrDefault(bar.Selected)).OfType<Button>()];
        while (All<TabBar>().SelectMany(static bar => bar.tabs).LastOrDefault(t => t.IsUsable && !pressed.Contains(t)) is { } tab)
        {
            pressed.Add(tab);
            tab.Click();
            stage.RunFrames(3);
            GoOverPage();
        }
    }

    private void GoOverPage()
    {
        ReadTexts();
        if (Sheet is not null)
        {
            stage.Run(Settling);
            Sheet.Add(sample.Name, Pictures.TakeScreen());
            return;
        }
        Rewind();
        if (hands == Hands.Mouse)
            PointAtAll();
        else if (!_window.KeepsArrows)
            SelectAll();
        Rewind();
    }

    private void Close()
    {
        for (var closed = 0; Modal.Topmost is { } top && top != _below; closed++)
        {
            AwaitFade(top);
            if (hands == Hands.Mouse && top.CloseButton is { IsUsable: true } button)
                stage.Click(button.Node.Rect.ScreenArea.Centre);
            else
                stage.Press(hands == Hands.Mouse ? Key.Escape : hands.Back);
            for (var waited = 0.0; waited < LongestFade && Modal.Topmost == top; waited += 0.1)
                stage.Run(0.1);
            if (Modal.Topmost == top || closed == MostStacked)
            {
                Faults.Add($"{PathOf(top)} doesn't close by {hands.Name}; no window after it was checked");
                return;
            }
        }
        if (Input.IsHeldBack && _below is null)
            Faults.Add("it is closed, and still holds back the player");
    }

    private void AwaitFade(Modal window) => stage.RunUntil(() => window.Get<WindowFrame>() is not { IsFading: true }, LongestFade);

    private List<T> All<T>()
        where T : Component => _window.Node.GetAllInChildren<T>().FindAll(static c => c.IsEnabled);

    /// <summary>The last few names are enough to find it in its layout.</summary>
    private static string PathOf(Component part) => string.Join('/', Interface.PathOf(part.Node).Split('/').TakeLast(4));
}
