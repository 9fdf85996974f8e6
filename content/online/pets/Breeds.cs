/*
 * Makes the pet dogs from pets.json: catalog, pictures, prefabs and movements. MakeCatalog reads
 * the data, gives each pet its picture delegates and registers a prefab that MakeTemplate builds
 * on request. MakeFigure supplies the body and an animator whose clips OwnClip picks for the
 * breed; it also serves for a dog without follower or petting.
 */
namespace Quarnby.Content;

/// <summary>
/// The dogs of pets.json. Each is the body of its own id; a movement named "DogGreet.dog_husky" takes the place of the
/// common one for that breed.
/// </summary>
internal static class Breeds
{
    public const string DefaultId = "dog";

    private static readonly Photo Whole = new(448, 384)
    {
        Turn = 42,
        Above = 10,
        Icon = "pet",
        ClipTime = 0.2f,
    };
    private static readonly Photo Head = Photo.Portrait with { Width = 128, Height = 128, Icon = "pet", Clip = "DogSit" };

    /// <summary>
    /// The default pet stays null when there is no catalog.
    /// </summary>
    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene.Add("PetManager").Add<PetManager>(static pets => pets.defaultPet = PetCatalog.Instance?.GetById(DefaultId));

    /// <summary>A dog that moves in its own way, and follows nobody.</summary>
    public static Animator MakeFigure(string petId, Node parent)
    {
        var visual = new Node("Visual", parent);
        FigureKinds.Dog.Make(new(petId)).Copy(visual);
        return visual.Add<Animator>(animator => animator.Controller = MovementsOf(petId));
    }

    [Resource(PetCatalog.ResourcesName)]
    private static PetCatalog MakeCatalog()
    {
        var pets = Resources.Content("online/pets/pets.json").Read<PetData[]>();
        foreach (var pet in pets)
        {
            var look = new PersonLook(pet.petId);
            // Each turn of the loop has its own pet and look, so the delegates keep the right dog.
            // The clip is chosen when the picture is drawn.
            pet.drawPicture = () => Pictures.Of(FigureKinds.Dog, look, Whole with { Clip = OwnClip("DogIdle", pet.petId).Name });
            pet.drawPortrait = () => Pictures.Of(FigureKinds.Dog, look, Head);
            Resources.Add(pet.PrefabName, () => MakeTemplate(pet.petId));
        }
        return new() { pets = pets };
    }

    private static Node MakeTemplate(string petId)
    {
        var dog = new Node(petId);
        var figure = MakeFigure(petId, dog);
        // DigEffects looks for the PetFollower on its own node and listens to its animator, so
        // both belong on this one.
        dog.Add<PetFollower>(follower => (follower.visualRoot, follower.animator) = (figure.Node, figure));
        dog.Add<DigEffects>();
        var reach = new Node("Petting", dog);
        reach.AddSphereTrigger(0.5f, new(0, 0.5f, 0));
        reach.Add<PetInteractable>();
        return dog;
    }

    private static AnimatorController MovementsOf(string petId)
    {
        var common = Resources.Load<AnimatorController>("Animators/Dog")!;
        // Works on the breed's own controller and goes through the first layer. Clips are found by
        // the state's name, not by the clip's, so each state there needs a clip of that name.
        var own = common.WithOwnClips(petId);
        foreach (var state in common.Layers[0].States)
            own.Replace(state.Clip!, OwnClip(state.Name, petId));
        return own;
    }

    /// <summary>
    /// For DogGreet and dog_husky it tries "DogGreet.dog_husky" and falls back on "DogGreet". The
    /// common clip must exist when the breed has none.
    /// </summary>
    private static Clip OwnClip(string name, string petId) =>
        FigureKinds.Dog.Clips.GetValueOrDefault($"{name}.{petId}") ?? FigureKinds.Dog.Clips[name];
}
