namespace Quarnby.Engine;

/// <summary>The bones of a figure at rest, parents first. No bone is turned at rest: its axes are the figure's axes.</summary>
public sealed class Skeleton
{
    private readonly Dictionary<string, int> _numbers = new(StringComparer.Ordinal);

    internal string[] Names { get; }

    /// <summary>Number of each bone's parent; −1 for the hips.</summary>
    internal int[] Parents { get; }

    /// <summary>In the figure's space.</summary>
    internal Vector3[] Rest { get; }

    /// <summary>From the parent bone.</summary>
    internal Vector3[] Offsets { get; }

    internal Socket[] Sockets { get; init; } = [];

    internal int Count => Names.Length;

    internal Skeleton(string[] names, int[] parents, Vector3[] rest)
    {
        (Names, Parents, Rest) = (names, parents, rest);
        Offsets = new Vector3[names.Length];
        for (var i = 0; i < names.Length; i++)
        {
            if (parents[i] >= i)
                throw new ArgumentException($"The bone \"{names[i]}\" stands before its parent.", nameof(parents));
            _numbers[names[i]] = i;
            Offsets[i] = rest[i] - (parents[i] < 0 ? Vector3.Zero : rest[parents[i]]);
        }
    }

    /// <summary>The bone's number; fails when there is none of this name.</summary>
    public int this[string name] => _numbers[name];

    internal int Find(string name) => _numbers.GetValueOrDefault(name, -1);
}
