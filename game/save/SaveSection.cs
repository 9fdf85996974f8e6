namespace Quarnby;

/// <summary>
/// A part of the document, with the ways to and from its owner. A save keeps the document's record while the owner is
/// missing or not loaded, for all it could give then are defaults.
/// </summary>
internal sealed record SaveSection(string Name, Func<bool> HasOwner, Action<SaveData> Apply, Action<SaveData> Collect)
{
    public delegate ref TRecord Field<TRecord>(SaveData data);

    /// <summary>A record that a manager takes and gives whole.</summary>
    public static SaveSection Of<TRecord>(string name, Func<ISaved<TRecord>?> owner, Field<TRecord> field) =>
        Of(
            name,
            owner,
            (found, data) => found.LoadFromSave(field(data)),
            (found, data) => field(data) = found.IsLoaded ? found.GetSaveData() : field(data)
        );

    /// <summary>Fields that a manager takes and gives one by one.</summary>
    public static SaveSection Of<TOwner>(
        string name,
        Func<TOwner?> owner,
        Action<TOwner, SaveData>? apply,
        Action<TOwner, SaveData>? collect
    )
        where TOwner : class
    {
        return new(name, () => owner() is not null, Apply, Collect);

        void Apply(SaveData data)
        {
            if (owner() is { } found)
                apply?.Invoke(found, data);
        }

        void Collect(SaveData data)
        {
            if (owner() is { } found)
                collect?.Invoke(found, data);
        }
    }

    /// <summary>What many objects of the world hold between them.</summary>
    public static SaveSection OfWorld(string name, Action<SaveData> apply, Action<SaveData>? collect = null) =>
        new(name, () => true, apply, data => collect?.Invoke(data));
}
