/*
 * Checks the highlights from three sides: that the guide's ids turn up on real controls, that a
 * config resolves an id to the right style, and that a look leaves its element unchanged
 * afterwards. The first test leaves the playing to HighlightWalk and compares the ids it found
 * with the full list. The other two need no walk.
 */
using Quarnby.Staging;
using Id = Quarnby.FtueHighlightId;

namespace Quarnby.Tests;

public sealed class HighlightCatalogueTests
{
    /// <summary>No screen has a run toggle, the first day's dealer chooses the card himself, and a hire slot is its own button.</summary>
    private static readonly Id[] NeverSeen = [Id.GenericButton, Id.GenericFrame, Id.HudRunToggle, Id.DealerSelect, Id.MgmtStaffCard];

    [Fact]
    public void Every_highlight_of_the_guide_is_found_on_a_real_control()
    {
        HashSet<Id> found = [];
        Walk(Stage.AtIntro(), static walk => walk.ThroughCoreSteps());
        Walk(Stage.NewGame(), static walk => walk.ThroughDealerAndContract());
        // Both ways share one stage, so the second starts from the company and staff that the
        // first leaves behind.
        Walk(Stage.NewGame().WithHints(), static walk => walk.ThroughManagement(), static walk => walk.ThroughNeeds());

        // Works in one direction only: an id that is neither found nor excepted fails, but finding
        // an excepted one doesn't.
        Assert.Empty(FtueHighlightIds.All.Except(found).Except(NeverSeen));

        void Walk(Stage stage, params Action<HighlightWalk>[] ways)
        {
            using (stage)
            {
                var walk = new HighlightWalk(stage);
                Array.ForEach(ways, way => way(walk));
                found.UnionWith(walk.Found);
            }
        }
    }

    [Fact]
    public void The_first_entry_of_an_id_counts_and_the_rest_look_as_their_kind()
    {
        var own = new FtueHighlightStyle(FtueHighlightPreset.Nudge);
        var config = new FtueHighlightConfig
        {
            entries =
            [
                new() { id = Id.RigStart, style = own },
                new() { id = Id.RigStart },
                new() { id = Id.DealerCard },
                new() { id = Id.EnterCar, enabled = false },
            ],
        };

        Assert.Same(own, config.Resolve(Id.RigStart));
        // An entry without a style falls back to the built-in look of the id's kind, and so does
        // an id with no entry at all, such as 500 below.
        Assert.Same(FtueHighlightStyle.BuiltIn(FtueHighlightKind.Frame), config.Resolve(Id.DealerCard));
        Assert.Same(FtueHighlightStyle.BuiltIn(FtueHighlightKind.Button), config.Resolve((Id)500));
        Assert.Null(config.Resolve(Id.EnterCar));
        // The main switch beats even an entry with its own style.
        config.highlightsEnabled = false;
        Assert.Null(config.Resolve(Id.RigStart));
    }

    [Fact]
    public void Every_look_leaves_the_element_as_it_was_when_it_is_hidden_or_removed()
    {
        using var run = new Run(withGame: true);
        var plate = PartyUiBuild.CreateImage(
            "Plate",
            Scenes.Active.Add("Screen").Add<Canvas>().Node,
            Color.White.WithAlpha(0.8f),
            raycast: true
        );
        // A scale other than 1, like the alpha of 0.8 above, shows up a look that resets to
        // defaults instead of to the earlier values.
        plate.Rect.Scale = new(0.7f);
        var before = Look();
        foreach (var preset in Enum.GetValues<FtueHighlightPreset>())
        {
            FtuePulse.AttachPreview(plate.Node, new(preset));
            Run.Frames(12);
            Assert.NotEqual(before, Look());
            // No frame runs before the next check, so the look must be undone at the moment of
            // hiding.
            plate.Node.IsActive = false;
            Assert.Equal(before, Look());
            plate.Node.IsActive = true;
            Run.Frames(12);
            Assert.NotEqual(before, Look());
            FtuePulse.Detach(plate);
            Run.Frames(2);
            Assert.Equal(before, Look());
        }

        // The tuple compares by value. A missing effect node and an inactive one both give false,
        // so a leftover node is allowed if it is hidden.
        object Look() =>
            (plate.Rect.Scale, plate.Rect.Angle, plate.Color, plate.FrameWidth, plate.Node.Find(FtuePulse.FxName)?.IsActiveInTree == true);
    }
}
