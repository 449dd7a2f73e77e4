/*
 * Runs two games against one live server: Ann opens the room, Ben joins it, and his skill buttons
 * are pressed. Code given to Run or Get is carried out in the game it is called on, so the same
 * static members are read once for Ann and once for Ben. After each request a test waits with
 * UntilBen or UntilBoth until the answer has arrived, because the next step builds on it.
 * InitializeAsync brings both games to the point where Ben's army is alive with two cards and a
 * hero's skill.
 */
namespace Marchwyn.Tests.Game.Hud;

using Marchwyn.ActiveSkills;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.LiveMission;
using Marchwyn.Profile;
using Marchwyn.SwarmLogic;
using Marchwyn.UI;
using Xunit;
using static Marchwyn.ActiveSkills.ActiveSkillType;
using static Marchwyn.Tests.Game.Hud.SkillButtonTests;
using static Marchwyn.Tests.Game.SharedArena;

/// <summary>The skill buttons of Ben, a guest in Ann's room, whose requests pass through the server.</summary>
public sealed class GuestButtonTests : IAsyncLifetime
{
    /// <summary>
    /// Ben is the second in the room, and his army is looked up by this number in both games.
    /// </summary>
    private const int BenId = 2;

    /// <summary>
    /// Static because the lambdas that use it capture nothing. It is set last in InitializeAsync,
    /// and the tests measure Ben's gains from it.
    /// </summary>
    private static int startXp;

    private readonly IsolatedGame ann = new();
    private readonly IsolatedGame ben = new();
    private LiveServer server;

    private IsolatedGame[] Both => [ann, ben];

    private static SwarmGroupController? BensArmy => SwarmsController.Instance.GetSwarmGroupByID(BenId);

    /// <summary>
    /// The skills in the order in which the army holds them, such as "Schild RangeAttack". Without
    /// an army the text is empty, so that a condition can ask for it before Ben has spawned.
    /// </summary>
    private static string BensCards =>
        string.Join(
            ' ',
            BensArmy?.GetActiveSkills().Select(static skill => skill.GetActiveSkillData().SkillType) ?? []
        );

    public async ValueTask InitializeAsync()
    {
        server = await StartServerAsync();
        // The room must exist before Ben can join, and bots are switched off before he does.
        CreateRoom(ann, server.Port);
        ann.Run(static () => SwarmSpawnController.Instance.SpawnBots = false);
        Join(ben, server.Port, Both);
        ben.Run(static () => Spawn(Schild, RangeAttack, Hero.HeroIds.Vikings_Bjoern));
        // An army that is alive in Ben's game may not have reached Ann's yet, so both are asked.
        UntilBoth(static () => BensArmy?.IsAlive() == true && BensCards == "Schild RangeAttack");
        UntilBen(static () => Scenes.Find<UISkillButtonController>() is not null);
        ben.Run(static () =>
        {
            LogoAnimationCanvas.Instance.GoToIdle();
            Scenes.Find<UISkillButtonController>()!.InitSkillButtons(true, LiveMissionType.None, false);
            startXp = Level.CurrentXp;
        });
    }

    public async ValueTask DisposeAsync()
    {
        // Both leave while the server still runs, which is why it is disposed of last.
        Leave(Both);
        ann.Dispose();
        ben.Dispose();
        await server.DisposeAsync();
    }

    [Fact]
    public void A_guest_uses_aims_breaks_and_replaces_his_cards()
    {
        // a second tap comes before any answer from the server
        ben.Run(static () =>
        {
            Button(Schild).UseButton();
            Button(Schild).UseButton();
        });
        UntilBoth(static () => BensArmy!.GetSwarms()[0].IsAnyShieldActive());
        UntilBen(static () => Level.CurrentXp > startXp);
        ben.Run(static () =>
        {
            var card = SkillCardController.Instance.GetActiveSkillData(Schild);
            // Two taps count as one use: ten points of experience and one usage cost, not twenty
            // and two.
            Assert.Equal((startXp + 10, card.MaxHealth - card.UsageCost), (Level.CurrentXp, card.Health));
            Assert.Equal(ActiveSkillState.CoolDown, Button(Schild).CurrentActiveSkillState);
            // The last copy of the card is left with one point of health, so that the next use
            // breaks it.
            card = SkillCardController.Instance.GetActiveSkillData(RangeAttack);
            (card.Health, card.Amount) = (1, 1);
            Button(RangeAttack).UseButton();
        });
        // While he aims, the button of the aimed skill is the only one in the layout.
        UntilBen(static () => Layout == "e:RangeAttack");

        // Aims halfway between the army and the origin: from (80, 0, 40) the target would be (40,
        // 0, 20).
        ben.Run(static () => Assert.True(BensArmy!.UseActiveSkill(RangeAttack, BensArmy.GetGroupCenter() * 0.5f)));
        UntilBoth(static () =>
            BensCards == "Schild" && BensArmy!.GetCurrentSwarmState() != SwarmController.SwarmState.RangeAttack
        );
        UntilBen(static () => Layout == "w:Schild r:ProtectiveShield" && Level.CurrentXp == startXp + 20);

        // None names no card to replace, so Sword fills the place that the broken card left.
        ben.Run(static () => QuickEquip(None, Sword));
        UntilBoth(static () => BensCards == "Schild Sword");
        ben.Run(static () => QuickEquip(Schild, Speed));
        UntilBoth(static () => BensCards == "Sword Speed");
        // The army's list closes up and adds the new card at its end, but the buttons stay put:
        // Speed takes over w from Schild, while Sword remains on e.
        UntilBen(static () => Layout == "w:Speed e:Sword r:ProtectiveShield");

        ben.Run(static () => Button(ProtectiveShield).UseButton());
        UntilBen(static () => Button(ProtectiveShield).CurrentActiveSkillState == ActiveSkillState.CoolDown);
    }

    [Fact]
    public void A_card_that_is_swapped_for_another_and_back_is_ready_no_sooner()
    {
        ben.Run(static () => QuickEquip(Schild, Dragon));
        UntilBoth(static () => BensCards == "RangeAttack Dragon");
        ben.Run(static () => Assert.True(BensArmy!.UseActiveSkill(Dragon, null)));

        ben.Run(static () => QuickEquip(Dragon, Speed));
        // The first swap must have reached both games before Dragon is brought back, or the two
        // requests would not be tested one after the other.
        UntilBoth(static () => BensCards == "RangeAttack Speed");
        ben.Run(static () => QuickEquip(Speed, Dragon));
        UntilBoth(static () => BensCards == "RangeAttack Dragon");

        UntilBen(static () => Layout == "w:Dragon e:RangeAttack r:ProtectiveShield");
        ben.Run(static () =>
        {
            Assert.False(BensArmy!.UseActiveSkill(Dragon, null));
            Assert.False(Button(Dragon).View.Button.IsEnabled);
        });
        // Dragon becomes usable in the end, so the refusal above was a cool-down and not a lasting
        // block.
        UntilBen(static () => BensArmy!.CanUseSkill(Dragon) && Button(Dragon).View.Button.IsEnabled);
    }

    /// <summary>
    /// Opening the panel comes first, since it tells which card is replaced; the pick itself passes
    /// on just the new card. Must run inside Ben's game.
    /// </summary>
    private static void QuickEquip(ActiveSkillType replaced, ActiveSkillType chosen)
    {
        var card = Own(chosen);
        GUIController.Instance.ShowSkillQuickEquip(replaced);
        Scenes.Find<UIQuickEquipActiveSkill>()!.ActionQuickEquipSkill(card);
    }

    /// <summary>
    /// Both games advance although Ben alone is asked, because his requests are answered by way of
    /// the room they share.
    /// </summary>
    private void UntilBen(Func<bool> condition) => Until(Both, () => ben.Get(condition));

    private void UntilBoth(Func<bool> condition) => Until(Both, () => ann.Get(condition) && ben.Get(condition));
}
