/*
 * Sets up games in which flats can be bought and gives the stage the steps that the flat tests
 * share. ReadyToBuy starts a game, waits for the house and fills the wallet; AsOwner goes on to
 * buy a flat. OwnerOf, ServerHas and PutUp work on the stage's own server even while the player is
 * at another one. Flats, Zone and Money are resolved at each use, so inside another player's Do or
 * Ask they mean his.
 */
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

internal static class FlatPlay
{
    public const int Price = 10_000_000;

    public static ApartmentManager Flats => ApartmentManager.Instance!;
    public static ApartmentBuildingZone Zone => ApartmentBuildingZone.FindByBuildingId("b1")!;
    public static int Money => PlayerWallet.Instance!.Money;

    /// <summary>A game on a server of its own, with the money for one standard flat.</summary>
    public static Stage ReadyToBuy(bool draw = false)
    {
        var stage = Stage.NewGame(online: true, draw: draw);
        stage.AwaitHouse();
        PlayerWallet.Instance!.SetMoney(Price);
        return stage;
    }

    public static Stage AsOwner(int unit = 7, bool draw = false)
    {
        var stage = ReadyToBuy(draw);
        stage.BuyFlat(unit);
        return stage;
    }

    extension(Stage stage)
    {
        public void AwaitHouse()
        {
            // The pattern is false for a missing manager too, so the wait can begin before there
            // is one.
            stage.RunUntil(static () => Flats is { IsReconciled: true, UnitsLoaded: true, IsPurchasePending: false }, within: 40);
            stage.RunFrames(3);
        }

        /// <summary>Quits, and goes on at another server, or for null at this computer's own.</summary>
        public void PlayAt(ServerAddress? server, bool afterKill = false)
        {
            // Stored first, because the game that starts next goes by it.
            Prefs.Keep(ServerLink.Preference, server?.ToString() ?? ServerLink.ThisComputer);
            if (afterKill)
                stage.Kill();
            else
                stage.Restart();
            // At a server where no account has been chosen yet, the player has to enter as a guest
            // before the house can become ready.
            if (PlayerAccountMode.IsUndecided)
                CloudAuthManager.Instance!.PlayAsGuest();
            stage.AwaitHouse();
        }

        public void BuyFlat(int unit)
        {
            // Started means that the claim is on its way; the door code shows that the flat has
            // been granted.
            Assert.Equal(ApartmentPurchaseResult.Started, Flats.TryBuy(unit));
            stage.RunUntil(static () => Flats.DoorCode.Length > 0, within: 1);
        }

        public void WalkToIntercom()
        {
            ApartmentInteriorLoader.Instance!.TeleportPlayer(Zone.Node.ToWorld(new(0, 0.3f, 13)), Maths.Yaw(180));
            stage.Run(0.5);
            var before = Scenes.Find<ApartmentIntercomInteractable>()!.Node.ToWorld(new(0.3f, 0, 0.9f));
            stage.WalkTo(before.X, before.Z);
            stage.Run(0.3);
        }

        public string? OwnerOf(int unit) => stage.Meeting.Server.Get($"buildings/b1/units/{unit}/o").Value as string;

        public bool ServerHas(string path) => stage.Meeting.Server.Get(path).Exists;

        /// <summary>As the server's operator. Null frees the unit.</summary>
        public void PutUp(int unit, ApartmentUnitJson? resident) =>
            stage.Meeting.Server.Set(
                $"buildings/b1/units/{unit}",
                resident is null ? "null" : RecordJson.Write(resident).Replace("\"p\":0,", "")
            );

        public void PutUpNeighbours()
        {
            string[] nicks = ["Dale", "Maverick_Oil", "Aigerim", "Wyatt", "Cody"];
            // Steps of 2 and 1 give units 1, 3, 4, 6, 7 and so on to 60. Units 2, 5, 8 and the
            // like stay free, which leaves unit 2 to an owner.
            for (var unit = 1; unit <= 60; unit += 1 + (unit % 3))
                stage.PutUp(
                    unit,
                    new()
                    {
                        o = $"user{unit}",
                        n = nicks[unit % nicks.Length],
                        co = unit % 2 == 0 ? "Basin Petroleum" : "",
                        lg = unit % 6,
                        seen = GameClock.UtcNowUnix - (unit * unit * 2000),
                        cf = unit * 17 % 160,
                    }
                );
            // PutUp changes the server alone, so the cached list has to be fetched again.
            Flats.RefreshUnits(force: true);
            stage.RunFrames(3);
        }
    }
}
