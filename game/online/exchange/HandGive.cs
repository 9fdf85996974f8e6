namespace Quarnby;

/// <summary>A barrel or pack from the hands, which waits hidden until it is known whether the other player has it.</summary>
internal sealed class HandGive : PendingRequest
{
    private CargoPack? _pack;

    public IEnumerable<ResourceType> GoodsUnderWay => _pack.Live is { } pack ? [pack.CargoType] : [];

    /// <returns>The deadline.</returns>
    public int Begin(CargoPack pack, int target, string? nick, float seconds)
    {
        _pack = pack;
        pack.Node.IsActive = false;
        // The figure that held it may be exchanged meanwhile.
        pack.Node.SetParent(null);
        var type = pack.CargoType;
        return Begin(target, nick, seconds, late => ReturnedGoods.TakeBack(late is true ? [(int)type, 1] : [], null, nick));
    }

    public void Settle(bool wasPlaced)
    {
        if (_pack.Live is not { } pack)
            return;
        _pack = null;
        if (wasPlaced)
            pack.Node.Destroy();
        else
            ReturnedGoods.ToPlayer(pack);
        SaveManager.Instance?.QuickSave();
    }
}
