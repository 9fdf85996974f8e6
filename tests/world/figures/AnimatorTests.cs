using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class AnimatorTests : IDisposable
{
    private const double Frame = 1 / 60.0;

    private readonly Run _run = new(withGame: true);
    private readonly Node _person;
    private readonly Animator _animator;
    private readonly List<string> _events = [];

    public AnimatorTests()
    {
        Chance.Seed(1);
        _person = _run.Scene.Add("person");
        FigureKinds.Human.Make(new("worker")).Copy(_person);
        _animator = _person.Add<Animator>(a =>
        {
            a.Controller = Resources.Load<AnimatorController>("Animators/People");
            a.PosesUnseen = true;
        });
        _animator.SetBool("Grounded", true);
        _animator.Happened.Join((name, _) => _events.Add(name));
    }

    public void Dispose() => _run.Dispose();

    private void Go(float seconds, float speed, Action? after = null)
    {
        for (var left = seconds; left > 0; left -= (float)Frame)
        {
            _person.Position += _person.Forward * speed * (float)Frame;
            GameLoop.RunFrame(Frame);
            after?.Invoke();
        }
    }

    [Theory]
    [InlineData(1.4f, "Walk", 0)]
    [InlineData(2, "Walk", 60)]
    [InlineData(5.335f, "Run", 0)]
    public void A_planted_foot_stays_where_it_is(float speed, string gait, float turnRate)
    {
        Go(1, speed);
        Assert.Equal(gait, _animator.StateOf(0));
        _events.Clear();
        var foot = _animator.Bone("RightFoot")!;
        var ball = new Vector3(0, -0.095f, 0.135f);
        Vector3? planted = null;
        var farthest = 0f;
        Go(
            4,
            speed,
            () =>
            {
                _person.Rotation = Maths.Then(_person.Rotation, Maths.Yaw(turnRate * (float)Frame));
                var at = foot.ToWorld(ball);
                if (at.Y > 0.003f)
                    planted = null;
                else
                    farthest = MathF.Max(farthest, Vector3.Distance(at with { Y = 0 }, (planted ??= at) with { Y = 0 }));
            }
        );
        Assert.True(farthest is > 0 and < 0.02f, $"A planted foot slips {farthest * 1000:0} mm.");
        Assert.InRange(_events.Count(e => e == "OnFootstep"), 4 * speed / 1.7f, 4 * speed / 0.6f);
    }

    [Fact]
    public void A_jump_goes_up_and_lands_once()
    {
        Go(0.5f, 0);
        _animator.SetBool("Grounded", false);
        _animator.SetBool("Jump", true);
        Go(0.6f, 0);
        Assert.Equal("InAir", _animator.StateOf(0));
        _animator.SetBool("Grounded", true);
        _animator.SetBool("Jump", false);
        Go(1, 0);
        Assert.Equal("Idle", _animator.StateOf(0));
        Assert.Equal(["OnLand"], _events);
    }

    [Fact]
    public void What_the_hands_do_goes_with_any_legs_and_emotes_take_any_clip()
    {
        _animator.SetBool("IsCarrying", true);
        Go(0.5f, 0);
        var hand = _animator.Bone("RightHand")!;
        Assert.True(_person.ToLocal(hand.Position).Z > 0.25f);
        Assert.Equal("CarryIdle", _animator.StateOf(_animator.FindLayer("Carry")));
        Go(0.5f, 1.6f);
        Assert.Equal("CarryWalk", _animator.StateOf(_animator.FindLayer("Carry")));
        _animator.SetBool("IsCarrying", false);

        var own = _animator.Controller!.WithOwnClips("own");
        own.Replace(own.FindClip("EmotePlaceholder")!, FigureKinds.Human.Clips["Cheer"]);
        _animator.Controller = own;
        _animator.SetBool("IsEmoting", true);
        _animator.SetBool("NobodyKnowsThis", true);
        Go(0.7f, 0);
        Assert.True(hand.Position.Y > 1.4f, "Who cheers has the hands up.");
    }

    [Fact]
    public void Bodies_have_their_levels_of_detail_and_whole_weights()
    {
        var look = new PersonLook("engineer", "skin #8A5A3C", Hair: "hair_long")
        {
            Helmet = false,
            Beard = true,
            Belly = 0.4f,
        };
        var levels = FigureKinds.Human.ModelOf(look).Levels;
        Assert.InRange(levels[0].TriangleCount, 3500, 5500);
        Assert.InRange(levels[1].TriangleCount, 1200, 2800);
        Assert.InRange(levels[2].TriangleCount, 600, 1400);
        foreach (var mesh in levels)
            Assert.All(mesh.Skin!, w => Assert.Equal(255, w.Share0 + w.Share1 + w.Share2 + w.Share3));
    }
}
