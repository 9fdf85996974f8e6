using System.Buffers.Binary;
using System.Security.Cryptography;
using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class CasinoPlay
{
    public static int Chips => PlayerWallet.Instance!.Chips;
    public static BlackjackTable Cards => Scenes.FindAll<BlackjackTable>().Single(static table => table.TableIndex == 1);
    public static RouletteTable Wheel => Scenes.FindAll<RouletteTable>().Single(static table => table.TableIndex == 0);

    /// <summary>From wherever the player is, with a gift of chips.</summary>
    public static Stage InCasino(this Stage stage, int chips = 1000)
    {
        Assert.True(CasinoZone.Instance!.Enter());
        stage.PassDoor();
        PlayerWallet.Instance!.SetChips(chips);
        return stage;
    }

    /// <summary>"A 10 K", all of clubs.</summary>
    public static int[] CardsOf(string ranks) =>
        [
            .. ranks
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(static rank => Enumerable.Range(0, 13).First(card => BlackjackRules.RankLabel(card) == rank)),
        ];

    /// <summary>Every shoe that is made from now on begins with these ranks: player, dealer, player, hole card, and so on.</summary>
    public static IDisposable StackShoe(string ranks)
    {
        var wanted = CardsOf(ranks).Select(static (rank, i) => rank + (13 * (i % 4))).ToList();
        var cards = Enumerable.Range(0, 6 * 52).Select(static i => i % 52).ToArray();
        var rest = cards.ToList();
        wanted.ForEach(card => rest.Remove(card));
        wanted.AddRange(rest);
        List<int> swaps = [];
        for (var i = cards.Length - 1; i > 0; i--)
        {
            swaps.Add(Array.IndexOf(cards, wanted[i]));
            (cards[i], cards[swaps[^1]]) = (cards[swaps[^1]], cards[i]);
        }
        var next = 0;
        return Rig(sizeof(int), bytes => BinaryPrimitives.WriteInt32LittleEndian(bytes, swaps[next++ % swaps.Count]));
    }

    public static IDisposable FixNumber(int number) => Rig(1, bytes => bytes[0] = (byte)number);

    /// <summary>Read off the wheel as it stands: the pockets follow the zero clockwise.</summary>
    public static int NumberUnderBall()
    {
        var at = Wheel.wheel!.Rotor!.ToLocal(Wheel.wheel.ball!.Position);
        Assert.Equal(0.23, new Vector2(at.X, at.Z).Length(), tolerance: 0.003);
        return RouletteRules.WheelOrder[(Maths.Round(Maths.HeadingOf(at) * 37 / 360) + 37) % 37];
    }

    private static IDisposable Rig(int length, Action<Span<byte>> fill) =>
        SecureRandom.Replace(bytes => (bytes.Length == length ? fill : RandomNumberGenerator.Fill)(bytes));
}
