namespace Quarnby.Engine;

/// <summary>
/// What the numbers of a pose mean. A pose is one flat list, so that movements mix number by number before any bone is
/// placed: this keeps the feet on the ground while they blend.
/// </summary>
public sealed class PoseLayout
{
    private readonly Dictionary<string, PoseChannel> _channels = new(StringComparer.Ordinal);
    private readonly PoseChannel[] _ordered;

    internal int Size { get; }
    public float[] Rest { get; }

    /// <summary>One bit for each channel.</summary>
    internal ulong All => _ordered.Length == 64 ? ulong.MaxValue : (1ul << _ordered.Length) - 1;

    internal PoseLayout(IReadOnlyDictionary<string, float[]> rest)
    {
        var numbers = new List<float>();
        foreach (var (name, values) in rest)
        {
            _channels[name] = new(
                _channels.Count,
                numbers.Count,
                values.Length,
                IsTurn: values.Length == 4 && name.EndsWith("Arm", StringComparison.Ordinal)
            );
            numbers.AddRange(values);
        }
        if (_channels.Count > 64)
            throw new ArgumentException("A pose has room for 64 channels.", nameof(rest));
        _ordered = [.. _channels.Values];
        Rest = [.. numbers];
        Size = Rest.Length;
    }

    internal PoseChannel this[string name] => _channels[name];

    internal bool Has(string name) => _channels.ContainsKey(name);

    public ulong Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0ul;
        foreach (var name in names)
            mask |= 1ul << _channels[name].Number;
        return mask;
    }

    /// <summary>Moves the masked channels of a pose toward those of another.</summary>
    internal void Mix(Span<float> pose, ReadOnlySpan<float> other, float share, ulong mask)
    {
        if (share <= 0)
            return;
        foreach (ref readonly var channel in _ordered.AsSpan())
        {
            if ((mask & (1ul << channel.Number)) == 0)
                continue;
            var to = pose.Slice(channel.Start, channel.Size);
            var from = other.Slice(channel.Start, channel.Size);
            if (share >= 1)
                from.CopyTo(to);
            else if (channel.IsTurn)
                MixTurn(to, from, share);
            else
                for (var i = 0; i < to.Length; i++)
                    to[i] += (from[i] - to[i]) * share;
        }
    }

    private static void MixTurn(Span<float> pose, ReadOnlySpan<float> other, float share)
    {
        var a = new Vector4(pose);
        var b = new Vector4(other);
        if (Vector4.Dot(a, b) < 0)
            b = -b;
        Vector4.Normalize(a + ((b - a) * share)).CopyTo(pose);
    }
}
