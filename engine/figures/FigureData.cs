/*
 * Turns JSON records into the engine's skeletons, pose layouts and clips. The private records
 * mirror the JSON, and their initial values stand for what an entry leaves out. ReadSkeleton comes
 * first, since ReadClips needs its layout to find the channel that each curve drives.
 */
namespace Quarnby.Engine;

/// <summary>Reads skeletons and movements from JSON.</summary>
public static class FigureData
{
    private sealed class SkeletonRecord
    {
        public BoneRecord[] bones = [];
        public SocketRecord[] sockets = [];
        public Dictionary<string, float[]> rest = [];
    }

    private sealed class BoneRecord
    {
        public string name = "";
        /// <summary>
        /// Index into the bones; a negative one marks a root, and an entry without it hangs from
        /// bone 0.
        /// </summary>
        public int parent;
        public float[] at = [];
    }

    private sealed class SocketRecord
    {
        public string name = "",
            bone = "";
        public float[] at = [],
            angles = [0, 0, 0];
    }

    private sealed class ClipRecord
    {
        public string skeleton = "";
        public float length;
        public bool loops;
        public float speed;
        public Dictionary<string, float[]> events = [];
        /// <summary>
        /// By channel name; each key holds its time, then as many numbers as the channel has.
        /// </summary>
        public Dictionary<string, float[][]> keys = [];
    }

    public static (Skeleton Skeleton, PoseLayout Layout) ReadSkeleton(ContentFile file, string name)
    {
        var record = file.Read<Dictionary<string, SkeletonRecord>>()[name];
        var bones = record.bones;
        var skeleton = new Skeleton(
            [.. bones.Select(b => b.name)],
            [.. bones.Select(b => b.parent)],
            [.. bones.Select(b => new Vector3(b.at))]
        )
        {
            Sockets = [.. record.sockets.Select(s => new Socket(s.name, s.bone, new(s.at), Maths.FromAngles(new Vector3(s.angles))))],
        };
        return (skeleton, new PoseLayout(record.rest));
    }

    /// <summary>The movements of one skeleton by name.</summary>
    public static Dictionary<string, Clip> ReadClips(IEnumerable<ContentFile> files, PoseLayout layout, string skeleton = "")
    {
        var clips = new Dictionary<string, Clip>(StringComparer.Ordinal);
        foreach (var file in files)
        foreach (var (name, record) in file.Read<Dictionary<string, ClipRecord>>())
        {
            // Skipped before its channels are looked up, as this layout may lack them. The default
            // "" picks the movements that name no skeleton.
            if (record.skeleton != skeleton)
                continue;
            ClipTrack[] tracks = [.. record.keys.Select(k => new ClipTrack(layout[k.Key], k.Value, record.length, record.loops))];
            // One event for each time, so a name with times 0.1 and 0.6 gives two; Clip sorts
            // them.
            ClipEvent[] events = [.. record.events.SelectMany(e => e.Value.Select(time => new ClipEvent(time, e.Key)))];
            // A name may come back for another skeleton, but not twice for this one, even in
            // different files.
            if (!clips.TryAdd(name, new Clip(name, record.length, record.loops, record.speed, events, tracks)))
                throw file.Root[name].Fault("names another movement already");
        }
        return clips;
    }
}
