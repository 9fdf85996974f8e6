namespace Quarnby.Content;

public static class FigureKinds
{
    // Nothing in them changes, and their movements take long to read: the games of a process share them.
    private static readonly Lazy<FigureKind> Humans = new(ReadHuman);
    private static readonly Lazy<FigureKind> Dogs = new(ReadDog);

    public static FigureKind Human => Resources.Load<FigureKind>("Figures/Human")!;
    public static FigureKind Dog => Resources.Load<FigureKind>("Figures/Dog")!;

    [Resource("Figures/Human")]
    private static FigureKind MakeHuman() => Humans.Value;

    [Resource("Figures/Dog")]
    private static FigureKind MakeDog() => Dogs.Value;

    private static FigureKind ReadHuman()
    {
        var (skeleton, layout) = FigureData.ReadSkeleton(Resources.Content("world/figures/skeletons.json"), "human");
        var clips = FigureData.ReadClips(Resources.ContentNamed("movements.json"), layout);
        return new(new HumanRig(skeleton, layout), clips, Resources.ContentNamed("bodies.json"));
    }

    private static FigureKind ReadDog()
    {
        var (skeleton, layout) = FigureData.ReadSkeleton(Resources.Content("world/figures/skeletons.json"), "dog");
        var clips = FigureData.ReadClips(Resources.ContentNamed("movements.json"), layout, "dog");
        return new(new DogRig(skeleton, layout), clips, Resources.ContentNamed("bodies.json"));
    }
}
