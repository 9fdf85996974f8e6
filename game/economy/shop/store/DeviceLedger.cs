namespace Quarnby;

/// <summary>A list of ids in the preferences, where it outlives every save.</summary>
internal sealed class DeviceLedger(string prefsKey)
{
    private const char Separator = ',';

    public List<string> Read() => [.. Prefs.GetText(prefsKey).Split(Separator, StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Reaches the disk with the next flush of the preferences.</summary>
    public void Set(List<string> ids) => Prefs.SetText(prefsKey, string.Join(Separator, ids));

    public bool Contains(string? id) => !string.IsNullOrEmpty(id) && Read().Contains(id);

    public void AddOnce(string? id)
    {
        if (string.IsNullOrEmpty(id) || Contains(id))
            return;
        Set([.. Read(), id]);
        Prefs.Flush();
    }

    public void AppendTo(List<string>? target) => target?.AddRange([.. Read().Except(target)]);
}
