namespace Quarnby.Content;

/// <summary>On a notice that would lie over the phone's tiles: while the phone is open it is neither seen nor hit.</summary>
public sealed class GivesWayToPhone : Component
{
    protected override void Started()
    {
        Listen(() => PhonePanelUI.OnOpened += Follow, () => PhonePanelUI.OnOpened -= Follow);
        Listen(() => PhonePanelUI.OnClosed += Follow, () => PhonePanelUI.OnClosed -= Follow);
    }

    private void Follow()
    {
        var isFree = PhonePanelUI.Instance is not { IsOpen: true };
        var group = Node.GetOrAdd<AlphaGroup>();
        (group.Alpha, group.CatchesTaps) = (isFree ? 1 : 0, isFree);
    }
}
