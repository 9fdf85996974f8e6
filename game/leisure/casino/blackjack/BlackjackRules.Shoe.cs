using System.Buffers.Binary;

namespace Quarnby;

public static partial class BlackjackRules
{
    /// <summary>One to eight decks, in an order that nobody can foresee.</summary>
    public sealed class Shoe
    {
        private int[] _cards = [];
        private int _next;

        public Shoe(int decks) => Reset(decks);

        public int Remaining => Total - _next;
        public int Total => _cards.Length;
        public int Decks => Total / CardsPerDeck;

        public void Reset(int decks)
        {
            _cards = [.. Enumerable.Range(0, Math.Clamp(decks, 1, 8) * CardsPerDeck).Select(static i => i % CardsPerDeck)];
            Shuffle();
        }

        /// <summary>The cards that were dealt are back in it.</summary>
        public void Shuffle()
        {
            _next = 0;
            for (var i = Total - 1; i > 0; i--)
            {
                var j = NextIndex((uint)i + 1);
                (_cards[i], _cards[j]) = (_cards[j], _cards[i]);
            }
        }

        public int Draw()
        {
            if (Remaining == 0)
                Shuffle();
            return _cards[_next++];
        }

        /// <summary>Values from the last, incomplete run of the count would favour the low indices.</summary>
        private static uint NextIndex(uint count)
        {
            Span<byte> bytes = stackalloc byte[sizeof(uint)];
            uint value;
            do
            {
                SecureRandom.Fill(bytes);
                value = BinaryPrimitives.ReadUInt32LittleEndian(bytes);
            } while (value >= uint.MaxValue / count * count);
            return value % count;
        }
    }
}
