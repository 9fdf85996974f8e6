namespace Quarnby;

[Pending]
public sealed class PlayerLifetimeStats : Manager<PlayerLifetimeStats>, ISaved<PlayerLifetimeStatsSaveData>
{
    public void LoadFromSave(PlayerLifetimeStatsSaveData? record) { }

    public PlayerLifetimeStatsSaveData GetSaveData() => new();
}
