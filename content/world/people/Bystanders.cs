/*
 * Keeps a person in the scene for the haunts near the main camera. LateFrame goes through
 * Haunts.All by index: far people are destroyed, and missing ones are brought once they are near,
 * awake, wanted there and their meshes are ready. The private Bring finds or makes the template
 * for the look, and the static one assembles the node from it and ends with Bystander.Begin. The
 * static one uses no state of this component, so it also serves callers with a template and parent
 * of their own.
 */
namespace Quarnby.Content;

/// <summary>Brings the people to life that are near the camera, and lets the others go: the rest of the land needs none.</summary>
// After the cameras: who was put elsewhere finds the people there in his first picture.
[CallOrder(1100)]
internal sealed class Bystanders : Component
{
    /// <summary>
    /// The gap keeps a person from coming and going while the camera hovers around one distance:
    /// between 75 and 95 nobody is brought or removed. Both are squared where they are compared.
    /// </summary>
    private const float ComeAt = 75,
        GoAt = 95;

    private static readonly Vector3 AtRightHand = new(0.33f, 0, 0.08f);

    private static readonly Model Crate = ModelRecipe.Make(
        "hand crate",
        static kit =>
        {
            kit.Box(default, new(0.5f, 0.32f, 0.36f), Palette.Wood, 0.015f);
            foreach (var _ in kit.BothSides())
                kit.Box(new(0.2f, 0, 0), new(0.06f, 0.34f, 0.38f), Palette.Wood.Darker(0.8f), 0.01f);
        },
        Baking.Floating with
        {
            Reach = 0.4f,
            DropShare = 0.4f,
        }
    );

    private readonly Dictionary<PersonLook, Node> _templates = [];
    private readonly Dictionary<PersonLook, Task> _wardrobe = [];
    /// <summary>
    /// Runs parallel to Haunts.All, as _isAsleep does: the same index means the same haunt in all
    /// three.
    /// </summary>
    private readonly Bystander?[] _people = new Bystander?[Haunts.All.Length];
    private readonly bool[] _isAsleep = new bool[Haunts.All.Length];
    private Node? _visitor;

    [JoinsGame]
    public static void Join(Scene scene)
    {
        if (GraphicsSettings.CanDraw)
            scene.Add("Bystanders").Add<Bystanders>();
    }

    protected override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        _visitor = _visitor.Live ?? Scenes.FindTagged("Player");
        var eye = camera.Node.Position;
        // IsDressed is asked last because asking starts the making of meshes, so no work begins
        // for someone who is absent or asleep. These questions are put only for people who aren't
        // there yet; whoever has come stays until the camera is more than 95 away.
        for (var i = 0; i < _people.Length; i++)
        {
            var haunt = Haunts.All[i];
            var distance = Vector3.DistanceSquared(haunt.Place, eye);
            if (distance > GoAt * GoAt)
            {
                _people[i].Live?.Node.Destroy();
                _people[i] = null;
                // Out of range the sleep is forgotten, so a return in daylight doesn't have to
                // wait for a look elsewhere.
                _isAsleep[i] = false;
            }
            else if (
                distance < ComeAt * ComeAt
                && _people[i].Live is null
                && IsUp(i, camera.Node)
                && haunt.IsThere?.Invoke() != false
                && IsDressed(haunt.Look)
            )
                _people[i] = Bring(haunt);
        }
    }

    /// <summary>In the morning they come while one looks elsewhere.</summary>
    private bool IsUp(int index, Node eye)
    {
        var haunt = Haunts.All[index];
        if (!haunt.SleepsAtNight)
            return true;
        var isSeen = Vector3.Dot(haunt.Place - eye.Position, eye.Forward) > 0;
        // Asleep from 22:30 to 6:00. After that, someone who was asleep stays so while their place
        // lies ahead of the camera: at 7:00 they come only once the camera has turned away or
        // passed them.
        _isAsleep[index] = Daylight.Hour is > 22.5f or < 6 || (_isAsleep[index] && isSeen);
        return !_isAsleep[index];
    }

    /// <summary>Meshes are made beside the game, which would stop for a moment otherwise. What goes wrong there is told when they are drawn.</summary>
    private bool IsDressed(PersonLook look)
    {
        if (!_wardrobe.TryGetValue(look, out var making))
        {
            // The task is stored at once, so a look is made a single time however many frames ask.
            // IsCompleted is also true for a task that failed, so a failure doesn't hold the
            // person back for ever.
            var model = FigureKinds.Human.ModelOf(look);
            _wardrobe[look] = making = Task.Run(() => model.Levels);
        }
        return making.IsCompleted;
    }

    private Bystander Bring(Haunt haunt)
    {
        if (!_templates.TryGetValue(haunt.Look, out var body))
            _templates[haunt.Look] = body = FigureKinds.Human.Make(haunt.Look);
        return Bring(haunt, body, Node, _visitor);
    }

    /// <param name="body">The template of their figure.</param>
    public static Bystander Bring(Haunt haunt, Node body, Node parent, Node? visitor)
    {
        var node = new Node("Bystander", parent);
        var figure = body.Copy(node);
        Node? crate = null;
        if (haunt.Pastime == Pastime.Carry)
        {
            // Hung on the socket, the crate follows the figure's pose. The figure of a carrier
            // must have a "CarrySocket", as nothing here handles its absence.
            crate = new("Crate", figure.FindDeep("CarrySocket")!) { LocalPosition = new(0, 0.25f, 0.5f) };
            crate.Add<ModelRenderer>(static r => r.Model = Crate);
        }
        // Hung on the person and not on the figure, so it moves with the body's place but not with
        // the arm.
        if (haunt.Holds is { } held)
            new Node("Held", node) { LocalPosition = AtRightHand }.Add<ModelRenderer>(r => r.Model = held);
        var animator = node.Add<Animator>(static a => a.Controller = Resources.Load<AnimatorController>("Animators/People"));
        var person = node.Add<Bystander>();
        person.Visitor = visitor;
        // Comes last: it poses the person at once and needs the animator with its controller and
        // the crate in place.
        person.Begin(haunt, animator, crate);
        return person;
    }
}
