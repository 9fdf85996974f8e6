namespace Quarnby;

/// <summary>
/// On a card that comes unasked and holds nobody back: Y presses its main button, N and Escape close it. Only the newest
/// card hears them and shows its caps, and a <see cref="ButtonKey"/> with the same key comes first.
/// </summary>
[CallOrder(-40)]
public sealed class CardKeys : Widget
{
    private static readonly List<CardKeys> Shown = [];

    /// <summary>None on a card that only tells something.</summary>
    public Button? yes;
    public Button no = null!;
    public Node? yesCap;
    public Node? noCap;

    /// <summary>The card that waits for an answer.</summary>
    public static CardKeys? Newest => Shown.Count == 0 ? null : Shown[^1];

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Shown.Clear();

    protected override void Activated() => Shown.Add(this);

    protected override void Frame()
    {
        var hears = Newest == this && Modal.LetsKeysReach(Node);
        var showsCaps = hears && Input.Device == InputDevice.KeyboardAndMouse;
        yesCap?.IsActive = showsCaps && !ButtonKey.IsTaken(Key.Y);
        noCap?.IsActive = showsCaps && !ButtonKey.IsTaken(Key.N);
        if (!hears)
            return;
        if (yes is not null && Input.Take(Key.Y))
            yes.Click();
        else if (Input.Take(Key.N) || Input.Take(Key.Escape))
            no.Click();
    }

    protected override void Deactivated() => Shown.Remove(this);
}
