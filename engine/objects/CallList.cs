namespace Quarnby.Engine;

/// <summary>
/// The active components that override one step, in call order. Leaving only clears a bit, so that a component may come
/// and go in the middle of a round; the list is tidied afterwards.
/// </summary>
internal sealed class CallList(CallPhases phase, Action<Component> call)
{
    private readonly List<Component> _items = [];
    private readonly List<Component> _joining = [];

    public void Add(Component component)
    {
        component.Listed |= phase;
        if ((component.Present & phase) != 0)
            return;
        component.Present |= phase;
        _joining.Add(component);
    }

    public void Run()
    {
        Join();
        var left = 0;
        foreach (var component in _items)
        {
            if ((component.Listed & phase) == 0)
                left++;
            else if ((component.State & LifeState.Started) != 0 && !component.IsDestroyed)
            {
                Guard.Call(component, call);
                PassClock.Lap(component.Kind.Name);
            }
        }
        if (left > 0)
            Tidy();
    }

    private void Join()
    {
        if (_joining.Count == 0)
            return;
        foreach (var component in _joining)
            _items.Insert(PlaceOf(component), component);
        _joining.Clear();
    }

    private int PlaceOf(Component component)
    {
        int low = 0,
            high = _items.Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (IsBefore(_items[middle], component))
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    private static bool IsBefore(Component a, Component b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order < b.Kind.Order : a.Sequence < b.Sequence;

    private void Tidy()
    {
        var kept = 0;
        for (var i = 0; i < _items.Count; i++)
            if ((_items[i].Listed & phase) != 0)
                _items[kept++] = _items[i];
            else
                _items[i].Present &= ~phase;
        _items.RemoveRange(kept, _items.Count - kept);
    }

    public void Clear()
    {
        _items.Clear();
        _joining.Clear();
    }
}
