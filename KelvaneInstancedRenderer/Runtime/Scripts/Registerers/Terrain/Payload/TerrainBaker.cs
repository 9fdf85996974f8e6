using System.Security.Cryptography;
using static Quarnby.KelvaneExtractedTerrainData;

namespace Quarnby;

/// <summary>
/// Makes the payload of a terrain and keeps it in a file. A payload can't tell that it is stale or that a byte of a grid has changed:
/// the key in the file's name does the one, and a hash at its end the other.
/// </summary>
public static class TerrainBaker
{
    /// <summary>Each build has a file of its own, of some megabytes.</summary>
    private static readonly TimeSpan KeptWhenShared = TimeSpan.FromHours(1);

    /// <summary>Of what a registered terrain has worked out.</summary>
    public static KelvaneExtractedTerrainData Bake(TerrainKelvaneRegisterer registerer)
    {
        var sections = registerer.SectionsToBake().ToArray();
        using var payload = new BinaryWriter(new MemoryStream());
        var table = new List<uint> { Magic, KelvaneExtractedTerrainData.Version, (uint)sections.Length, 0 };
        payload.Write(new byte[HeaderBytes + (SectionEntryBytes * sections.Length)]);
        foreach (var (id, write) in sections)
        {
            var offset = payload.BaseStream.Position;
            write(payload);
            table.AddRange([(uint)id, (uint)offset, (uint)(payload.BaseStream.Position - offset), 0]);
        }
        payload.Seek(0, SeekOrigin.Begin);
        table.ForEach(payload.Write);
        return new(registerer.Node.Name, ((MemoryStream)payload.BaseStream).ToArray());
    }

    public static string PathOf(string name, string key) => ModelCache.PathOf(name, key, "terrain");

    public static void Write(string path, KelvaneExtractedTerrainData baked) =>
        ModelCache.Keep(
            path,
            file =>
            {
                file.Write(baked.Payload!);
                file.Write(SHA256.HashData(baked.Payload!));
            },
            KeptWhenShared
        );

    /// <summary>None when there is no such file, and with a warning when it is spoilt. On any thread.</summary>
    public static KelvaneExtractedTerrainData? Read(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            using var file = new BinaryReader(File.OpenRead(path));
            var payload = file.ReadBytes((int)Math.Clamp(file.BaseStream.Length - SHA256.HashSizeInBytes, 0, Array.MaxLength));
            if (!SHA256.HashData(payload).SequenceEqual(file.ReadBytes(SHA256.HashSizeInBytes)))
                throw new InvalidDataException("It is cut short or damaged.");
            return new(Path.GetFileName(path), payload);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"TerrainBaker: {Path.GetFileName(path)} can't be read and is baked anew: {failure.Message}");
            return null;
        }
    }
}
