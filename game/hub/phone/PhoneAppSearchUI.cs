using System.Globalization;

namespace Quarnby;

/// <summary>Leaves the tiles whose label has what was typed, whatever its case and accents.</summary>
public sealed class PhoneAppSearchUI : Widget
{
    private const CompareOptions MatchOptions = CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace;

    /// <param name="root">The header with the tiles below it.</param>
    public sealed record Section(Node root, PhoneAppEntry[] apps);

    public TextInput input = null!;
    public ScrollView scrollRect = null!;
    public Node emptyRoot = null!;
    public List<Section> sections = [];

    private string _query = "";

    private static CompareInfo Compare => CultureInfo.InvariantCulture.CompareInfo;

    protected override void Prepare()
    {
        Listen(input.TextChanged, Filter);
        Listen(input.Submitted, _ => OpenFirst());
        Listen(Input.DeviceChanged, OfferTo);
    }

    protected override void Activated()
    {
        OfferTo(Input.Device);
        input.Text = "";
        Filter("");
    }

    /// <summary>A gamepad is at any app before it has spelled its name.</summary>
    private void OfferTo(InputDevice device) => input.Node.IsActive = device != InputDevice.Gamepad;

    private void Filter(string text)
    {
        _query = text.Trim();
        foreach (var section in sections)
        {
            foreach (var app in section.apps)
                app.Node.IsActive = Matches(app);
            section.root.IsActive = Array.Exists(section.apps, static app => app.Node.IsActive);
        }
        emptyRoot.IsActive = !sections.Exists(static section => section.root.IsActive);
        scrollRect.StopMovement();
        scrollRect.Offset = Vector2.Zero;
    }

    /// <summary>The port rather than the passport, for whoever types "port".</summary>
    private void OpenFirst()
    {
        if (_query.Length == 0)
            return;
        var found = sections.SelectMany(static section => section.apps).Where(static app => app.Node.IsActive).ToList();
        (found.Find(app => Compare.IsPrefix(app.LabelRef.Text, _query, MatchOptions)) ?? found.FirstOrDefault())?.button.Click();
    }

    private bool Matches(PhoneAppEntry app) =>
        app.IsAvailable && (_query.Length == 0 || Compare.IndexOf(app.LabelRef.Text, _query, MatchOptions) >= 0);
}
