/*
 * Saves rendered samples as raw 16-bit data and puts them back into their clips at a later start.
 * The constructor derives the file's name from the engine's module id and the texts of the recipes
 * in their order, so a change in either leads to another file. Fill returns false on a missing or
 * damaged file, and the caller then renders the clips and hands them to Keep.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Quarnby.Engine;

/// <summary>Keeps the finished sounds in the data folder until any file of recipes or the engine changes.</summary>
internal sealed class SoundCache
{
    private const string Pattern = "sounds-*.cache";

    private readonly string _path;

    public SoundCache(IEnumerable<ContentFile> recipes)
    {
        var engine = typeof(SoundCache).Module.ModuleVersionId.ToString();
        var hash = Convert.ToHexStringLower(
            SHA256.HashData(Encoding.UTF8.GetBytes(engine + string.Concat(recipes.Select(static file => file.Text))))
        );
        _path = DataFolder.PathOf(Pattern.Replace("*", hash[..16]));
    }

    /// <summary>False when there is nothing, or nothing whole.</summary>
    public bool Fill(Dictionary<string, SoundClip> clips)
    {
        if (!File.Exists(_path))
            return false;
        try
        {
            using var reader = new BinaryReader(File.OpenRead(_path));
            // Clips are touched only after the whole file was read, so a file that breaks off
            // leaves none of them changed.
            var found = new List<(SoundClip Clip, short[][] Takes)>();
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                var clip = clips[reader.ReadString()];
                var takes = new short[clip.TakeCount][];
                for (var i = 0; i < takes.Length; i++)
                {
                    // The file holds no sizes: a clip of 1.5 s is read as 72000 samples, one
                    // channel at 48000 a second. A take kept with another length would shift all
                    // that follows.
                    takes[i] = new short[(int)(clip.Length * Mixer.Rate)];
                    reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(takes[i].AsSpan()));
                }
                found.Add((clip, takes));
            }
            foreach (var (clip, takes) in found)
                clip.Take(takes);
            return true;
        }
        catch (Exception failure) when (failure is IOException or KeyNotFoundException or FormatException or UnauthorizedAccessException)
        {
            Log.Warning($"[Sound] The kept sounds can't be read and are made anew: {failure.Message}");
            return false;
        }
    }

    public void Keep(List<SoundClip> clips)
    {
        try
        {
            foreach (var old in Directory.GetFiles(DataFolder.Path, Pattern))
                File.Delete(old);
            // Written under another name first, so a write that breaks off leaves nothing that
            // Fill would open.
            var fresh = _path + ".new";
            using (var writer = new BinaryWriter(File.Create(fresh)))
            {
                writer.Write(clips.Count);
                foreach (var clip in clips)
                {
                    writer.Write(clip.Name);
                    foreach (var take in clip.Takes!)
                        writer.Write(MemoryMarshal.AsBytes(take.AsSpan()));
                }
            }
            File.Move(fresh, _path, overwrite: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Sound] The sounds can't be kept for the next start: {failure.Message}");
        }
    }
}
