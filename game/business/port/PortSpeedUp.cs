namespace Quarnby;

/// <summary>Ends the wait for a ship with gems: one for each minute begun.</summary>
public static class PortSpeedUp
{
    public static int Price(long remainingSeconds) => GemSpeedUpHelper.GetSpeedUpPrice(remainingSeconds / 60f);

    /// <summary>Time goes on behind the dialog: if <paramref name="tryFinish"/> finds its ship gone, the gems come back.</summary>
    public static void Request(
        string title,
        string description,
        long remainingSeconds,
        string source,
        Func<bool> tryFinish,
        Action<int>? refunded = null
    )
    {
        GemSpeedUpHelper.RequestSpeedUp(title, description, remainingSeconds / 60f, Paid, source: source);

        void Paid()
        {
            if (tryFinish())
                return;
            var price = Price(remainingSeconds);
            PlayerWallet.Instance?.AddGems(price);
            refunded?.Invoke(price);
        }
    }
}
