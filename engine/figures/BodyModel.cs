/*
 * Turns the groups of shapes that a look wears into one skinned mesh for each of four levels of
 * detail. Make lets Chosen pick the groups, and Add builds their shapes for every level and side.
 * AddSide notes each part's colour name and bone weights in _parts while it fills _shapes. After
 * baking, Finish reads the part's number from a vertex's colour and finds its weights by position,
 * so baking must leave both exactly as they were.
 */
namespace Quarnby.Engine;

/// <summary>
/// Builds the meshes of a look around a skeleton that holds its arms half out, which keeps shoulders full in every pose.
/// The baker knows nothing of bones or colour names: each part is baked in a colour that is its number, and both are put
/// in afterwards. People who differ only in colours therefore share one baking.
/// </summary>
internal sealed class BodyModel
{
    private const float Crease = 55;
    private const float BellyStart = 0.1f;
    private static readonly float[] SmallestShape = [0, 0.05f, 0.11f, 0.19f];
    private static readonly Baking Baking = new()
    {
        Reach = 0.35f,
        LongestEdge = 100,
        StandsOnGround = false,
    };

    private readonly Skeleton _skeleton;
    private readonly PersonLook _look;
    /// <summary>
    /// Goes by level, as do _shapes and SmallestShape; the three must stay equally long. Within a
    /// level, a part's place in the list is the number baked into its colour.
    /// </summary>
    private readonly List<Part>[] _parts =
    [
        [],
        [],
        [],
        [],
    ];
    private readonly Shape[] _shapes = [new(), new(), new(), new()];

    private sealed record Part(string Colour, Dictionary<Vector3, SkinWeight> Bones);

    private BodyModel(Skeleton skeleton, PersonLook look) => (_skeleton, _look) = (skeleton, look);

    /// <summary>Degrees that the upper arms stand out while the mesh is bound to the bones.</summary>
    public const float ArmsOut = 42;

    public static Mesh[] Make(
        Skeleton skeleton,
        PersonLook look,
        BodyData body,
        IReadOnlyDictionary<string, BodyShape[]> options,
        Func<Shape[], Mesh[]> bake
    )
    {
        var model = new BodyModel(skeleton, look);
        foreach (var (group, shapes) in Chosen(look, body.Parts, options))
        foreach (var shape in shapes)
            model.Add(group, shape);
        // The meshes must come back in the order of the levels, since Finish matches them to
        // _parts by index.
        return model.Finish(bake(model._shapes), ColoursOf(look, body.Colours));
    }

    public static Mesh[] Bake(string name, Shape[] shapes) => ModelCache.GetOrBake(name, shapes, Baking);

    /// <summary>The body's groups of shapes, with what the look exchanges.</summary>
    private static IEnumerable<(string Group, BodyShape[] Shapes)> Chosen(
        PersonLook look,
        IReadOnlyDictionary<string, BodyShape[]> parts,
        IReadOnlyDictionary<string, BodyShape[]> options
    )
    {
        var hasHelmet = look.Helmet && parts.ContainsKey("helmet");
        foreach (var (group, shapes) in parts)
        {
            // Where the look leaves moustache, beard or glasses open, the body keeps its own. Hair
            // named by the look drives out all of the body's "hair_" groups, and "hair_helmet"
            // shows only beneath a worn helmet.
            var isWorn = group switch
            {
                "helmet" => hasHelmet,
                "hair_helmet" => hasHelmet && look.Hair is null,
                "moustache" => look.Moustache ?? true,
                "beard" => look.Beard ?? true,
                "glasses" => look.Glasses ?? true,
                _ => look.Hair is null || !group.StartsWith("hair_", StringComparison.Ordinal),
            };
            if (isWorn)
                yield return (group, shapes);
        }
        // A body made for a helmet would be left without its "hair_helmet" once the helmet is off,
        // so it gets slick hair instead.
        var hair = look.Hair ?? (parts.ContainsKey("helmet") && !hasHelmet ? "hair_slick" : null);
        if (hair is not null)
            yield return (hair, options[hair]);
        // Only a plain true adds what the body lacks; an open choice adds nothing.
        if (look.Moustache == true && !parts.ContainsKey("moustache"))
            yield return ("moustache", options["moustache"]);
        if (look.Beard == true && !parts.ContainsKey("beard"))
            yield return ("beard", options["beard"]);
        if (look.Glasses == true && !parts.ContainsKey("glasses"))
            yield return ("glasses", options["glasses"]);
    }

    private void Add(string group, BodyShape shape)
    {
        for (var level = 0; level < _shapes.Length; level++)
        {
            // A shape of size 0.08 is built for levels 0 and 1 and left out from level 2 on. Eyes
            // stay through level 2 whatever their size.
            if (shape.Size < SmallestShape[level] && (shape.Colour != "eye" || level > 2))
                continue;
            var faces = shape.Build(level);
            AddSide(level, group, shape, faces, 1);
            if (shape.IsMirrored)
                AddSide(level, group, shape, faces, -1);
        }
    }

    private void AddSide(int level, string group, BodyShape shape, BodyFaces faces, int side)
    {
        var number = _parts[level].Count;
        // Red carries the low byte of the number and green the high one: part 300 becomes 44 and
        // 1, which Finish reads back as 44 + 256. That leaves room for 65536 parts in a level.
        _shapes[level].BeginPart(new Finish(new Color((number & 255) / 255f, (number >> 8) / 255f, 0), GlossOf(shape.Colour)), Crease);
        var points = new Vector3[faces.Points.Count];
        var bones = new Dictionary<Vector3, SkinWeight>(points.Length);
        for (var i = 0; i < points.Length; i++)
        {
            // The same faces serve both sides, so the fitted and mirrored places go into a new
            // array.
            var at = Fit(group, faces.Points[i].At) * new Vector3(side, 1, 1);
            // Comes after mirroring, because each side turns about its own shoulder. The weights
            // below are then stored under the final place, the one that the baked vertex will
            // have.
            if (shape.IsOnArm)
                at = Raise(at, side);
            points[i] = at;
            bones[at] = BoneWeights.Read(faces.Points[i].Bones, _skeleton, at, side);
        }
        _parts[level].Add(new(shape.Colour, bones));
        foreach (var face in faces.Faces)
        {
            var corners = Array.ConvertAll(face, i => points[i]);
            // Mirroring turns a face inside out; the reversed order makes it look outward again.
            if (side < 0)
                Array.Reverse(corners);
            _shapes[level].AddFace(corners);
        }
    }

    /// <summary>Trunks are of different width, bellies of different depth.</summary>
    private Vector3 Fit(string group, Vector3 at)
    {
        if (group is not ("torso" or "clothes"))
            return at;
        at.X *= _look.Width;
        // Scales only what lies beyond the start, so no step appears there: with a belly of 1.5, a
        // depth of 0.2 becomes 0.1 + 0.1 * 1.5 = 0.25.
        if (at.Z > BellyStart)
            at.Z = BellyStart + ((at.Z - BellyStart) * _look.Belly);
        return at;
    }

    private Vector3 Raise(Vector3 at, int side)
    {
        // The sign of the angle swings either arm outward: a point 1 below the right shoulder ends
        // up 0.67 to the side and 0.74 below.
        var joint = _skeleton.Rest[_skeleton[side > 0 ? "RightUpperArm" : "LeftUpperArm"]];
        return joint + Vector3.Transform(at - joint, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, side * ArmsOut * Maths.ToRadians));
    }

    /// <summary>The matrices that take a point of the mesh into each bone's space.</summary>
    public static Matrix4x4[] InverseBind(Skeleton skeleton)
    {
        var bones = new BonePlaces(skeleton);
        for (var i = 0; i < skeleton.Count; i++)
            bones.Settle(i);
        // The arms take the same turn about the same joints as in Raise; if the two differed, the
        // skin would sit askew on the bones. Skeletons with a tail are bound as they rest.
        if (skeleton.Find("Tail1") < 0)
        {
            foreach (var (name, side) in (ReadOnlySpan<(string, int)>)[("RightUpperArm", 1), ("LeftUpperArm", -1)])
                bones.Turn(skeleton[name], Quaternion.CreateFromAxisAngle(Vector3.UnitZ, side * ArmsOut * Maths.ToRadians));
            for (var i = 0; i < skeleton.Count; i++)
                bones.Settle(i);
        }
        var inverse = new Matrix4x4[skeleton.Count];
        // Rotation first, then translation, leads from the bone to the model; the inverse leads
        // back.
        for (var i = 0; i < inverse.Length; i++)
            Matrix4x4.Invert(
                Matrix4x4.CreateFromQuaternion(bones.Rotations[i]) * Matrix4x4.CreateTranslation(bones.Positions[i]),
                out inverse[i]
            );
        return inverse;
    }

    private Mesh[] Finish(Mesh[] baked, IReadOnlyDictionary<string, Color> colours)
    {
        var levels = new Mesh[baked.Length];
        for (var level = 0; level < levels.Length; level++)
        {
            // A copy, because people with other colours share the baked mesh and would be
            // repainted too.
            var vertices = (Vertex[])baked[level].Vertices.Clone();
            var skin = new SkinWeight[vertices.Length];
            for (var i = 0; i < vertices.Length; i++)
            {
                var part = _parts[level][(int)(vertices[i].PackedColor & 0xFFFF)];
                skin[i] = part.Bones[vertices[i].Position];
                // Keeps the top byte from baking and replaces the part's number with the real
                // colour. Every colour name that a shape uses must be known by now, or the lookup
                // throws.
                vertices[i].PackedColor = (vertices[i].PackedColor & 0xFF000000) | (colours[part.Colour].Packed & 0x00FFFFFF);
            }
            levels[level] = new(_look.Body, vertices, baked[level].Indices, skin);
        }
        return levels;
    }

    private static Dictionary<string, Color> ColoursOf(PersonLook look, IReadOnlyDictionary<string, Color> own)
    {
        // Copied, since the body's own colours serve all who have that body. The look's changes
        // come last and win.
        var colours = new Dictionary<string, Color>(own);
        colours.TryAdd("frame", Color.Hex("#2B2D31"));
        // Entries are a name, a space and a hex colour, parted by commas, as in "boot #302010,
        // helmet #AA3311".
        foreach (var change in look.Colours.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            colours[change[..change.IndexOf(' ')]] = Color.Hex(change[(change.IndexOf(' ') + 1)..]);
        return colours;
    }

    /// <summary>
    /// Goes by the colour's name, not its value, so recolouring a part leaves its baked gloss
    /// alone.
    /// </summary>
    private static float GlossOf(string colour) =>
        colour switch
        {
            "eye" or "glint" or "nose" => 0.8f,
            "gold" or "metal" => 0.6f,
            "helmet" => 0.45f,
            "boot" or "shoe" => 0.25f,
            _ => 0,
        };
}
