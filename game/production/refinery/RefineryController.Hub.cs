/*
 * Keeps the product hub's contents while no hub is registered. UnregisterHub writes them into
 * _hubPending, and HandOverToHub passes them to the next hub, or to the present one after a load.
 */
namespace Quarnby;

// The hub is saved with its refinery, which keeps the contents while there is no hub.
public sealed partial class RefineryController
{
    private List<ResourceAmountData>? _hubPending;
    private int _hubSelectedPending = (int)ResourceType.Gasoline;

    public RefineryProductHub? Hub { get; private set; }

    public void RegisterHub(RefineryProductHub hub)
    {
        Hub = hub;
        HandOverToHub();
        OnStateChanged.Raise();
    }

    public void UnregisterHub(RefineryProductHub hub)
    {
        // A hub that was already replaced must not overwrite the state of its successor.
        if (Hub != hub)
            return;
        hub.WriteSave(_hubPending = [], out _hubSelectedPending);
        Hub = null;
    }

    public void NotifyHubChanged()
    {
        OnStateChanged.Raise();
        RequestSave();
    }

    private void HandOverToHub()
    {
        if (Hub is null || _hubPending is null)
            return;
        Hub.ReadSave(_hubPending, _hubSelectedPending);
        // Null marks the contents as handed over, so they are not read in twice.
        _hubPending = null;
    }
}
