namespace Quarnby;

/// <summary>Something to act on at a pier.</summary>
public abstract class PierPoint<TShown> : TellingPoint<TShown>
{
    protected static PortTradeManager? Port => PortTradeManager.Instance;

    /// <summary>Trades what is in the hands for what <paramref name="book"/> writes down. What is refused goes back into them.</summary>
    protected static bool TryHandIn(PlayerCarry carry, Func<bool> book, out Vector3 from)
    {
        var pack = carry.TakeCarriedBarrel() ?? carry.TakeCarriedPack();
        from = pack?.Node.Position ?? default;
        if (pack is null)
            return false;
        // Whoever hears of the booking may save at once, and must not find the pack lying here as well.
        pack.Node.IsActive = false;
        if (book())
        {
            pack.Node.Destroy();
            return true;
        }
        pack.Node.IsActive = true;
        _ = pack is OilBarrel barrel ? carry.TryPickUpBarrel(barrel) : carry.TryPickUpPack(pack);
        return false;
    }
}
