/*
 * Turns skins.json into the catalogue of skins and supplies the clips that all of them share.
 * MakeCatalog gives each skin a way to draw its picture and registers its figure under
 * prefabResourcePath, so those paths exist only once the catalogue has been made. MakeFigure then
 * builds the body and its rig when a path is asked for.
 */
namespace Quarnby.Content;

/// <summary>The skins of skins.json. Each is the body of its own id, in one of the bodies.json.</summary>
internal static class Skins
{
    [Resource(SkinCatalog.ResourcesName)]
    private static SkinCatalog MakeCatalog()
    {
        var skins = Resources.Content("online/skins/skins.json").Read<SkinData[]>();
        foreach (var skin in skins)
        {
            // Declared inside the loop, so each of the two functions below keeps the look of its
            // own skin.
            var look = new PersonLook(skin.skinId);
            skin.drawPicture = photo => Pictures.Of(FigureKinds.Human, look, photo);
            Resources.Add(skin.prefabResourcePath, () => MakeFigure(look));
        }
        return new() { skins = skins };
    }

    [Resource("SkinAnimationSlots")]
    private static SkinAnimationSlots MakeSlots()
    {
        var clips = FigureKinds.Human.Clips;
        return new()
        {
            idle = clips["Idle"],
            walk = clips["Walk"],
            run = clips["Run"],
            podiumIdle = clips["Idle"],
            podiumSelected = clips["PodiumSelected"],
            runBlendSpeed = clips["Run"].Speed,
        };
    }

    private static Node MakeFigure(PersonLook look)
    {
        // The sockets are looked up by name in the finished figure, so its model must use these
        // names.
        var figure = FigureKinds.Human.Make(look);
        figure
            .Add<CharacterSkinRig>()
            .Configure(
                figure.FindDeep("CarrySocket"),
                figure.FindDeep("CanisterSocket"),
                barrelPos: new(0, 0, 0.5f),
                barrelEuler: Vector3.Zero,
                canisterPos: new(0, -0.45f, 0.4f), // it hangs by its handle
                canisterEuler: Vector3.Zero,
                figure.Get<FigureSkin>()
            );
        return figure;
    }
}
