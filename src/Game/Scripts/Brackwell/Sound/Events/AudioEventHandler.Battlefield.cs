namespace Marchwyn.Brackwell.Sound;

using Marchwyn.ConquerObject;

// Fights, pickups, conquests and skills: heard when they concern the local army or happen on screen.
public sealed partial class AudioEventHandler
{
    public void PlayRandomHitSound() =>
        PlayOneOf(SoundId.HitSound1, SoundId.HitSound2, SoundId.HitSound3, SoundId.HitSkull);

    private (Type Owner, Delegate Handler)[] BattlefieldEvents =>
        [
            (typeof(SwarmsController), HandleOnEnemyArmyCollision),
            (typeof(SwarmController), HandleOnSwarmWinFight),
            (typeof(SwarmController), HandleOnSwarmLooseFight),
            (typeof(SwarmController), HandleOnSwarmHitBySword),
            (typeof(SwarmController), HandleOnSwarmHitByDragon),
            (typeof(SwarmController), HandleOnSwarmHitByEnergyBullet),
            (typeof(SwarmController), HandleOnSwarmHitByTerrorGoat),
            (typeof(SwarmGroupController), HandleOnPlayerKilled),
            (typeof(SwarmController), HandleOnSwarmSplit),
            (typeof(SwarmController), HandleOnSwarmBecameHiddenByTrees),
            (typeof(SwarmController), HandleOnSwarmPickedUpMercenaries),
            (typeof(SwarmController), HandleOnSwarmStrengthChanged),
            (typeof(SwarmController), HandleOnSwarmLeveled),
            (typeof(SwarmController), HandleOnEnergyBulletSpawned),
            (typeof(ConquerObject), HandleOnConquerAreaEntered),
            (typeof(ConquerObject), HandleOnObjectSuccessfulConquered),
            (typeof(CollectableGold), HandleOnPlayerPickedUpGold),
            (typeof(PowerUpManager), HandleOnPowerUpUsed),
            (typeof(BombImpactZone), HandleOnBombExploded),
            (typeof(ActiveSkillRangeAttack), HandleOnRangeAttackInitialized),
            (typeof(ActiveSkillRangeAttack), HandleOnRangeAttackAborted),
            (typeof(ActiveSkillRangeAttack), HandleOnRangeAttackFired),
            (typeof(RangeAttackTargetZone), HandleOnRangeAttackArrowsHitTargetArea),
            (typeof(ActiveHeroSkillLightningStrike), HandleOnHeroRangeAttackInitialized),
            (typeof(ActiveHeroSkillLightningStrike), HandleOnHeroRangeAttackFired),
            (typeof(ActiveHeroSkillTeleport), HandleOnZoomOutCameraForTeleporter),
            (typeof(ActiveHeroSkillTeleport), HandleOnHeroTeleport),
            (typeof(SwarmGroupController), HandleOnHeroSkillUsed),
            (typeof(ActiveSkillDragon), HandleOnUseActiveSkillDragon),
            (typeof(ActiveSkillShield), HandleOnShieldActivated),
            (typeof(ActiveSkillSpeed), HandleOnUseActiveSkillSpeed),
            (typeof(ActiveSkillSword), HandleOnSwordUsageStart),
        ];

    private void HandleOnEnemyArmyCollision(SwarmController swarm1, SwarmController swarm2, Vector3 origin)
    {
        if (Helpers.EventOnScreen(origin))
            PlayRandomHitSound();
    }

    private void HandleOnSwarmWinFight(int groupId)
    {
        if (IsOwnOrTutorial(groupId))
        {
            PlayRandomHitSound();
            PlayOneOf(SoundId.VikingCheer01, SoundId.VikingCheer02);
        }
    }

    private void HandleOnSwarmLooseFight(int groupId)
    {
        if (IsOwnOrTutorial(groupId))
            PlayOneOf(SoundId.VikingLoss01, SoundId.VikingLoss02);
    }

    private void HandleOnSwarmHitBySword(int groupId) => PlayIf(IsOwnOrTutorial(groupId), SoundId.HitSkull);

    private void HandleOnSwarmHitByDragon(int victimId, int attackerId) =>
        PlayIf(IsOwnOrTutorial(attackerId), SoundId.HitSkull);

    private void HandleOnSwarmHitByEnergyBullet(int victimId, int attackerId) =>
        PlayIf(IsOwnOrTutorial(attackerId), SoundId.HitSkull);

    private void HandleOnSwarmHitByTerrorGoat(int attackerId, int victimId) =>
        PlayIf(IsOwn(attackerId) || IsOwn(victimId), SoundId.HitSkull);

    private void HandleOnPlayerKilled(
        int victimId,
        int killerId,
        bool victimWasPlayer,
        SwarmController.HitByType hitByType
    )
    {
        if (IsOwn(victimId))
            Play(SoundId.VikingDeath);
        else if (IsOwn(killerId))
            Play(SoundId.VikingKill);
    }

    private void HandleOnSwarmSplit(SwarmController swarm, int shockWaveScale) =>
        PlayIf(
            swarm.IsMine() && swarm.IsPlayerSwarm() && Helpers.EventOnScreen(swarm.Object.Position),
            SoundId.VikingSplit
        );

    private void HandleOnSwarmBecameHiddenByTrees(int groupId, Vector3 origin)
    {
        if (IsOwn(groupId) && RandomNumbers.Shared.Value > 0.65f)
            PlayOneOf(SoundId.Trees1, SoundId.Trees2);
    }

    private void HandleOnSwarmPickedUpMercenaries(int groupId, Vector3 origin) =>
        PlayIf(IsOwn(groupId), SoundId.PickupSoldier);

    private void HandleOnSwarmStrengthChanged(int groupId, bool increased, int newStrength) =>
        PlayIf(increased && IsOwn(groupId), SoundId.VikingStrength);

    private void HandleOnSwarmLeveled(int groupId, bool grow)
    {
        if (grow && IsOwn(groupId))
            AudioSystem.PlaySound(SoundId.XPReward, 1);
    }

    private void HandleOnEnergyBulletSpawned() => Play(SoundId.EnergyBullet);

    private void HandleOnConquerAreaEntered(int conquererId, ConquerObject.Type objectType, Vector3 origin) =>
        PlayIf(IsOwn(conquererId), SoundId.Horn1);

    private void HandleOnObjectSuccessfulConquered(
        int conquererId,
        ConquerObject.Type objectType,
        Vector3 origin,
        int objectId
    )
    {
        PlayIf(objectType != ConquerObject.Type.TreasureSkill && Helpers.EventOnScreen(origin), SoundId.ObjectiveWon);
        if (!IsOwn(conquererId))
            return;
        SoundId? sound = objectType switch
        {
            ConquerObject.Type.MercenaryCamp => SoundId.MercenaryCamp,
            ConquerObject.Type.RuneStone or ConquerObject.Type.TreasureSkill => SoundId.EnergyGain,
            ConquerObject.Type.Treasure => SoundId.TreasureChest,
            ConquerObject.Type.PowerUp => SoundId.TakePotion,
            _ => null,
        };
        if (sound != null)
            Play(sound.Value);
        else
            DebugController.LogWarning(
                "Not defined ConquerObject-Type, unable to play local sound after conquering complete!"
            );
    }

    private void HandleOnPlayerPickedUpGold(int playerId, int amount, Vector3 origin, bool isPlayerSwarm) =>
        PlayIf(IsOwn(playerId), SoundId.PickupCoin1);

    private void HandleOnPowerUpUsed(SwarmGroupController army, PowerUp.PowerUpType powerUp, Vector3 origin)
    {
        if (!IsInTutorial && !Helpers.EventOnScreen(origin))
            return;
        PlayIf(powerUp == PowerUp.PowerUpType.Bomb, SoundId.BombDrop);
        PlayIf(powerUp == PowerUp.PowerUpType.BoidMagnet, SoundId.BattleHornCrowd);
    }

    private void HandleOnBombExploded(int ownerId, Vector3 origin) =>
        PlayIf(IsOwn(ownerId) || Helpers.EventOnScreen(origin) || IsInIntro, SoundId.BombXplosion);

    private void HandleOnRangeAttackInitialized(int groupId, bool isMine, bool isPlayerGroup) =>
        PlayIf(IsOwn(groupId), SoundId.ArrowDraw);

    private void HandleOnRangeAttackAborted(int groupId, bool isMine, bool isPlayerGroup) =>
        PlayIf(IsOwn(groupId), SoundId.ArrowCancel);

    private void HandleOnRangeAttackFired(Vector3 origin, int groupId, bool isMine, bool isPlayerGroup) =>
        PlayIf(Helpers.EventOnScreen(origin), SoundId.ArrowShot);

    private void HandleOnRangeAttackArrowsHitTargetArea(int ownerId, Vector3 origin) =>
        PlayIf(IsOwn(ownerId) || Helpers.EventOnScreen(origin), SoundId.ArrowHit);

    private void HandleOnHeroRangeAttackInitialized(Vector3 origin, bool isMine, bool isPlayerGroup) =>
        PlayIf(Helpers.EventOnScreen(origin), SoundId.MjolnarActivated);

    private void HandleOnHeroRangeAttackFired(Vector3 origin, int groupId, bool isMine, bool isPlayerGroup) =>
        PlayIf(Helpers.EventOnScreen(origin), SoundId.MjolnarLightning);

    private void HandleOnZoomOutCameraForTeleporter(int zoomFactor) => Play(SoundId.HeroTeleporterZoomOut);

    private void HandleOnHeroTeleport(int groupId, bool appear)
    {
        if (!IsOwnOrTutorial(groupId))
            return;
        if (IsInIntro)
            PlayIf(appear, SoundId.HeroTeleporterAppear1);
        else if (appear)
            PlayOneOf(SoundId.HeroTeleporterAppear1, SoundId.HeroTeleporterAppear2, SoundId.HeroTeleporterAppear3);
        else
            Play(SoundId.HeroTeleporterDisappear);
    }

    private void HandleOnHeroSkillUsed(Hero hero, Vector3 origin)
    {
        // the other heroes' skills have sounds of their own
        if (
            hero.Id is Hero.HeroIds.Vikings_Nurgrim or Hero.HeroIds.Vikings_Mjoelnar or Hero.HeroIds.Vikings_Bjoern
            && Helpers.EventOnScreen(origin)
        )
            hero.PlayHeroSkillSound();
    }

    private void HandleOnUseActiveSkillDragon(Vector3 spawnPosition) => Play(SoundId.DragonFire);

    private void HandleOnShieldActivated(int groupId) => PlayIf(IsOwnOrTutorial(groupId), SoundId.HeroSkill);

    private void HandleOnUseActiveSkillSpeed(SwarmGroupController army) =>
        PlayIf(IsOwnOrTutorial(army.GetGroupID()), SoundId.BonusProbabilityUp);

    private void HandleOnSwordUsageStart(int groupId) => PlayIf(IsOwnOrTutorial(groupId), SoundId.Swoosh);
}
