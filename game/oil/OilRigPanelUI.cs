namespace Quarnby;

[Pending]
public sealed class OilRigPanelUI : Component
{
    public void Open(OilRigController rig)
    {
        if (rig.IsRunning) rig.StopProduction();
        else if (!rig.TryStartProduction()) HudHintToastUI.Instance?.Show(Loc.Get("rig_notify_cannot_start"));
    }
}
