using System.Collections.Concurrent;

namespace Quarnby.Engine;

/// <summary>People, or dogs: how they are built, how they can look and all that they can do.</summary>
public sealed class FigureKind
{
    private static readonly float[] SwitchAt = [7, 18, 32];

    private readonly Dictionary<string, Lazy<BodyData>> _bodies;
    private readonly Matrix4x4[] _inverseBind;
    private readonly ConcurrentDictionary<PersonLook, Model> _models = new();

    public Rig Rig { get; }
    public IReadOnlyDictionary<string, Clip> Clips { get; }

    /// <param name="bodies">The shapes of all bodies.</param>
    public FigureKind(Rig rig, IReadOnlyDictionary<string, Clip> clips, params ContentFile[] bodies)
    {
        Rig = rig;
        Clips = clips;
        _bodies = BodyData.ReadAll(bodies);
        _inverseBind = BodyModel.InverseBind(rig.Skeleton);
    }

    /// <summary>A template: the bones as nodes below "Hips", and the mesh that they move. An <see cref="Animator"/> above it brings it to life.</summary>
    public Node Make(PersonLook look)
    {
        var body = _bodies[look.Body].Value;
        var figure = new Node(look.Body) { LocalScale = new(body.Scale) };
        var skeleton = Rig.Skeleton;
        var bones = new Node[skeleton.Count];
        for (var i = 0; i < bones.Length; i++)
            bones[i] = new(skeleton.Names[i], i == 0 ? figure : bones[skeleton.Parents[i]]) { LocalPosition = skeleton.Offsets[i] };
        foreach (var socket in skeleton.Sockets)
            new Node(socket.Name, bones[skeleton[socket.Bone]]).SetLocalPlace(socket.Position, socket.Rotation);
        figure.Add<FigureSkin>(skin =>
        {
            skin.Model = ModelOf(look);
            skin.Rig = Rig;
            skin.InverseBind = _inverseBind;
            skin.BoneNodes = bones;
            skin.Style = body.Style;
        });
        return figure;
    }

    /// <summary>A template that stands still, at rest or some seconds into a movement.</summary>
    public Node MakePosed(PersonLook look, string? clip, float seconds = 0)
    {
        var figure = Make(look);
        var skin = figure.Get<FigureSkin>()!;
        float[] pose = [.. Rig.Layout.Rest];
        if (clip is not null)
            Clips[clip].Sample(seconds, pose);
        if (Rig is HumanRig human)
            skin.Style?.Apply(pose, human);
        var bones = new BonePlaces(Rig.Skeleton);
        Rig.Place(pose, bones, Footing.Level, Footing.Level);
        for (var i = 0; i < skin.BoneNodes.Length; i++)
        {
            skin.BoneNodes[i].SetLocalPlace(bones.LocalPositions[i], bones.LocalRotations[i]);
            skin.BoneNodes[i].LocalScale = bones.Scales[i];
        }
        return figure;
    }

    /// <summary>The meshes alone.</summary>
    public Model ModelOf(PersonLook look) =>
        _models.GetOrAdd(
            look,
            l =>
            {
                var model = new Model(l.Body, () => MakeMeshes(l), SwitchAt) { VanishAt = 220 };
                // Made beside the game, or the picture would stand still when the person first comes into sight.
                if (GraphicsSettings.CanDraw)
                    _ = Task.Run(() => model.Levels);
                return model;
            }
        );

    private Mesh[] MakeMeshes(PersonLook look) =>
        BodyModel.Make(
            Rig.Skeleton,
            look,
            _bodies[look.Body].Value,
            _bodies["options"].Value.Parts,
            shapes => BodyModel.Bake(look.ShapeName, shapes)
        );
}
