using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class Earning
{
    /// <summary>Starts a new game's rig, and lets it work while the game is closed until the wallet holds so much.</summary>
    public static int Earn(this Stage stage, int money)
    {
        var post = OilRigController.All[0].Node.Find("ControlPost")!;
        PlayerInteraction.Local!.Node.Position = post.ToWorld(new(0.2f, 0.2f, 1));
        stage.Run(0.4);
        stage.Press(Key.E);
        stage.Run(0.6);
        stage.Tap("StartStop");
        while (PlayerWallet.Instance!.Money < money)
        {
            stage.Restart(away: TimeSpan.FromHours(GameBalanceConfig.Instance.oilOfflineCapHours));
            stage.Run(0.4);
            stage.Tap("CollectIncome");
        }
        stage.Run(0.5);
        return PlayerWallet.Instance.Money;
    }
}
