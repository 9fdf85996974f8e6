using System.Collections;

namespace Quarnby;

/// <summary>Rows or cards that are copies of one hidden template, and stand beside it.</summary>
[Authored]
public sealed class RowList<T> : IReadOnlyList<T>
    where T : Component
{
    private readonly List<T> _rows = [];

    public RowList(T template)
    {
        Template = template;
        template.Node.IsActive = false;
    }

    public T Template { get; }

    /// <summary>Of the rows that are shown.</summary>
    public int Count { get; private set; }

    public T this[int index] => index < Count ? _rows[index] : throw new ArgumentOutOfRangeException(nameof(index));

    /// <summary>One row for each item. Rows are used again, so that a press in progress and the selection survive a refresh.</summary>
    public void Show<TItem>(IEnumerable<TItem> items, Action<T, TItem> fill)
    {
        Count = 0;
        foreach (var item in items)
            fill(Add(), item);
        for (var i = Count; i < _rows.Count; i++)
            _rows[i].Node.IsActive = false;
    }

    /// <summary>One more row behind those that are shown.</summary>
    public T Add(string? name = null)
    {
        if (Count == _rows.Count)
            _rows.Add(Template.Node.Copy(Template.Node.Parent).Get<T>()!);
        var row = _rows[Count++];
        row.Node.Name = name ?? row.Node.Name;
        row.Node.IsActive = true;
        return row;
    }

    /// <summary>Destroys the rows: for lists of several kinds that share a parent, and whose order changes.</summary>
    public void Clear()
    {
        foreach (var row in _rows)
            row.Node.Destroy();
        _rows.Clear();
        Count = 0;
    }

    public IEnumerator<T> GetEnumerator() => _rows.Take(Count).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
