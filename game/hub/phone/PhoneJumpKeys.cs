namespace Quarnby;

/// <summary>The shoulders go round the phone: from one section of apps to the next, then along the strip.</summary>
public sealed class PhoneJumpKeys : Component
{
    public PhoneAppSearchUI search = null!;
    public PhoneStripUI strip = null!;

    protected override void Frame()
    {
        if (!Modal.LetsKeysReach(Node))
            return;
        if (Input.Take(Key.GamepadLeftShoulder))
            Jump(-1);
        else if (Input.Take(Key.GamepadRightShoulder))
            Jump(1);
    }

    private void Jump(int direction)
    {
        List<Button> stops =
        [
            .. search.sections.Select(static section => Array.Find(section.apps, static app => app.Node.IsActive)?.button).OfType<Button>(),
            .. strip.Stops,
        ];
        if (stops.Count > 0)
            Interface.Selected = stops[(StopBefore(stops) + direction + stops.Count) % stops.Count];
    }

    /// <summary>The last stop that the selection has passed. Left of the apps that is the first.</summary>
    private int StopBefore(List<Button> stops)
    {
        if (Interface.Selected?.Node is not { } selected)
            return 0;
        var section = search.sections.FindIndex(section => selected.IsBelow(section.root));
        if (section >= 0)
            return stops.FindIndex(stop => stop.Node.IsBelow(search.sections[section].root));
        return selected.Parent == strip.Node
            ? stops.FindLastIndex(stop => stop.Node.Parent == strip.Node && stop.Node.SiblingIndex <= selected.SiblingIndex)
            : 0;
    }
}
