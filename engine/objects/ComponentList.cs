namespace Quarnby.Engine;

/// <summary>Components in order; see <see cref="NodeList"/>.</summary>
public readonly struct ComponentList(List<Component> items)
{
    public Enumerator GetEnumerator() => new(items);

    public struct Enumerator(List<Component> items)
    {
        private int _next;
        public Component Current { get; private set; } = null!;

        public bool MoveNext()
        {
            if (_next >= items.Count)
                return false;
            Current = items[_next++];
            return true;
        }
    }
}
