namespace Quarnby;

/// <summary>The ground around a rig: its panel closes when the player leaves, and drivers are told to get out.</summary>
public sealed class OilRigZone : Component, IInteractionZoneTrigger
{
    public OilRigController? rig;
    public OilRigPanelUI? rigPanelUI;
    public string playerTag = "Player";

    private bool _playerInZone;

    protected override void Created() => Get<Collider>()?.IsTrigger = true;

    protected override void Started() => rigPanelUI ??= Scenes.Find<OilRigPanelUI>(evenInactive: true);

    protected override void TriggerEntered(Collider other)
    {
        if (IsPlayer(other))
            _playerInZone = true;
        else if (ZoneAccessHint.IsLocalPlayerDrivenVehicle(other))
            ZoneAccessHint.Show("zone_hint_rig_on_foot", "Управление вышкой — пешком. Выйдите из машины");
    }

    protected override void TriggerLeft(Collider other)
    {
        if (!_playerInZone || !IsPlayer(other))
            return;
        _playerInZone = false;
        if (rigPanelUI.Live is { IsOpen: true } panel)
            panel.Close();
    }

    private bool IsPlayer(Collider other) => other.Node.Tag == playerTag || other.Node.GetInParents<Walker>() is not null;
}
