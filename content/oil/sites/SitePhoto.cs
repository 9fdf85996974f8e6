using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>A photo of the site whose panel is open; a new one after each step.</summary>
public sealed class SitePhoto : Component
{
    private const int Width = 1024,
        Height = 480;

    public DrillingSitePanelUI? Panel;

    private Sprite? _photo;
    private (DrillingSiteController? Site, DrillingSiteState State) _shown;

    /// <summary>It covers the area around it, whatever its shape.</summary>
    public static Image Make(DrillingSitePanelUI panel) =>
        Picture(0, 0)
            .Named("Photo")
            .At(Anchor.Centre)
            .With((SitePhoto photo) => photo.Panel = panel)
            .With(static (AspectFitter fitter) => (fitter.Aspect, fitter.Fit) = ((float)Width / Height, AspectFit.AroundParent));

    protected override void Created() => Get<Image>()!.IsEnabled = false;

    protected override void Frame()
    {
        if (Panel!.CurrentSite is not { } site || (site, site.State) == _shown || !Pictures.CanTake)
            return;
        _shown = (site, site.State);
        _photo?.Destroy();
        _photo = Snapshot.Take(site.rigSpawnPoint ?? site.Node, new(13, 4.4f, 14), new(0, 1.6f, 0), Width, Height);
        (Get<Image>()!.Sprite, Get<Image>()!.IsEnabled) = (_photo, true);
    }

    protected override void Destroyed() => _photo?.Destroy();
}
