namespace Quarnby;

/// <summary>A barrel or pack from the hands, which waits hidden until it is known whether the other player has it.</summary>
internal sealed class HandGive(byte eventCode) : SentGoods(eventCode)
{
    /// <returns>The deadline.</returns>
    public int Begin(CargoPack pack, int target, string? nick, float seconds)
    {
        pack.Node.IsActive = false;
        // The figure that held it may be exchanged meanwhile.
        pack.Node.SetParent(null);
        return Begin([(int)pack.CargoType, 1], target, nick, seconds, Restore, home: null);

        void Restore(int[] missing)
        {
            if (missing.Length == 0)
                pack.Node.Destroy();
            else
                ReturnedGoods.ToPlayer(pack);
        }
    }

    public void End(bool? wasPlaced, string? placed, string? refused) =>
        End(wasPlaced, arrived => MultiplayerConnector.ShowToast(arrived.Length > 0 ? placed : refused));
}
