/*
 * Checks how battlefield effects are borrowed from FXPool and how short-lived objects remove
 * themselves. The pool tests load the pool scene and let four seconds pass before they ask for
 * anything. GetPooledObject hands out an object that the borrower activates; it returns when it
 * ends or through FreePooledObject.
 */
namespace Marchwyn.Tests.Game.Battlefield;

using Marchwyn.Battlefield;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Xunit;

public class EffectPoolTests
{
    [Fact]
    public void Effects_are_lent_until_they_end_or_are_brought_back()
    {
        using var game = new GameWorld();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        game.Advance(4);
        var pool = FXPool.Instance;

        var first = pool.GetPooledObject(FXPool.PoolType.CollisionFx)!;
        // Asking alone lends nothing: the same object is offered until somebody activates it.
        Assert.Same(first, pool.GetPooledObject(FXPool.PoolType.CollisionFx));
        first.SetActive(true);
        Assert.NotSame(first, pool.GetPooledObject(FXPool.PoolType.CollisionFx));
        game.Advance(5);
        Assert.False(first.IsSelfActive);

        var aura = pool.GetPooledObject(FXPool.PoolType.SpeedFx)!;
        aura.SetActive(true);
        aura.SetParent(null);
        game.Advance(5);
        // Unlike the collision effect, this one doesn't end after five seconds, so its borrower
        // has to bring it back.
        Assert.True(aura.IsActive);
        pool.FreePooledObject(aura);
        Assert.Equal((false, pool.Object), (aura.IsActive, aura.Parent));
        // The pool can have nothing to lend, so callers must expect null.
        Assert.Null(pool.GetPooledObject(FXPool.PoolType.SkillBrokenFx));
    }

    [Fact]
    public void A_catapults_shot_returns_by_itself_and_borrowing_allocates_nothing()
    {
        using var game = new GameWorld();
        World.Current.Scenes.LoadNow("InGamePools_Scene");
        game.Advance(4);
        var shot = FXPool.Spawn(FXPool.PoolType.FireballUp)!;
        game.Advance(1.5);

        SceneObject? next = null;
        Assert.Equal(0, Garbage.Measure(() => next = FXPool.Instance.GetPooledObject(FXPool.PoolType.FireballUp)));
        // Getting the same object proves that the first shot came back within 1.5 seconds and that
        // no other was taken.
        Assert.Same(shot, next);
    }

    [Fact]
    public void An_empty_parent_goes_with_the_last_of_its_effects()
    {
        using var game = new GameWorld();
        var parent = new SceneObject("Effects");
        parent.Add<SuicideParent>();
        new SceneObject("First", parent).Add<DelayedDestroyGo>().Init(1);
        new SceneObject("Last", parent).Add<DelayedDestroyGo>().Init(3);

        // At 2.5 seconds only the first child is gone and the parent must stay; at 4.5 the second
        // has left too.
        game.Advance(2.5);
        Assert.Equal(1, parent.ChildCount);
        game.Advance(2);
        Assert.False(parent.Exists());
    }

    [Fact]
    public void The_intros_titles_leave_when_their_clip_ends()
    {
        using var game = new GameWorld();
        var titles = Templates.Create("IntroTitles");

        game.Advance(16.5);
        Assert.True(titles.Exists());
        game.Advance(1);
        Assert.False(titles.Exists());
    }
}
