using static System.Buffers.Binary.BinaryPrimitives;

namespace Quarnby;

/// <summary>
/// What a terrain's registerer would else work out at each start, in numbered sections. It only saves time: where a section is missing
/// or makes no sense, the terrain itself is read. No reader throws.
/// </summary>
public sealed class KelvaneExtractedTerrainData(string name, byte[]? payload)
{
    /// <summary>"KVNX".</summary>
    public const uint Magic = 0x584E564B;
    public const uint Version = 1;

    /// <summary>Magic, version, number of sections, nothing.</summary>
    public const int HeaderBytes = 16;

    /// <summary>Id, offset, length, nothing.</summary>
    public const int SectionEntryBytes = 16;

    public enum Section : uint
    {
        DetailLayers = 1,
        TreeChunks = 2,
        Holes = 3,
        Heightmap = 4,
        DetailPatchOrder = 5,
        DetailPrototypeGeometry = 6,
    }

    public string Name => name;
    public bool HasPayload => payload is { Length: >= HeaderBytes };

    internal byte[]? Payload => payload;

    /// <summary>The first entry with the id decides.</summary>
    internal bool TryGetSection(Section id, out int offset, out int length)
    {
        (offset, length) = (0, 0);
        if (!HasPayload || Word(0) != Magic || Word(4) != Version)
            return false;
        var tableEnd = HeaderBytes + (SectionEntryBytes * Word(8));
        for (var entry = HeaderBytes; entry < tableEnd && tableEnd <= payload!.Length; entry += SectionEntryBytes)
        {
            if (Word(entry) != (uint)id)
                continue;
            var (first, count) = (Word(entry + 4), Word(entry + 8));
            if (first < tableEnd || first + count > payload.Length)
                return false;
            (offset, length) = ((int)first, (int)count);
            return true;
        }
        return false;
    }

    /// <summary>Empty when it is absent.</summary>
    internal ReadOnlySpan<byte> BytesOf(Section id) =>
        TryGetSection(id, out var offset, out var length) ? payload.AsSpan(offset, length) : [];

    private long Word(int at) => ReadUInt32LittleEndian(payload.AsSpan(at));
}
