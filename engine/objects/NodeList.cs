namespace Quarnby.Engine;

/// <summary>Children in order. Walking it makes no garbage and survives changes on the way.</summary>
public readonly struct NodeList(List<Node> items)
{
    public int Count => items.Count;
    public Node this[int index] => items[index];

    public Enumerator GetEnumerator() => new(items);

    public struct Enumerator(List<Node> items)
    {
        private int _next;
        public Node Current { get; private set; } = null!;

        public bool MoveNext()
        {
            if (_next >= items.Count)
                return false;
            Current = items[_next++];
            return true;
        }
    }
}
