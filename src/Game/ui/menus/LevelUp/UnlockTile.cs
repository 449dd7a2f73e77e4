namespace Marchwyn.UI;

/// <summary>A card, hero or hero skill that a level has unlocked.</summary>
public sealed class UnlockTile : Component
{
    public SceneObject Face { get; set; }
    public Image Picture { get; set; }
    public Image Stars { get; set; }
    public Text Kind { get; set; }
    public Text Title { get; set; }

    public void Init(ActiveSkillData record)
    {
        var hero = Player
            .Instance.CurrentNation.GetAllHeroes()
            .Find(hero => SkillCardController.Instance.GetHeroSkillDataByHeroId(hero.Id, record.Stars).ID == record.ID);
        Picture.Sprite = hero is null
            ? CardLook.FindIcon(record.SkillType, record.Stars)
            : AtlasManager.FindMenuSprite($"{hero.Id}");
        Stars.Sprite = AtlasManager.FindMenuSprite($"cardStars_{record.Stars}");
        (Kind.Term, Title.Term) = (hero, record.Stars) switch
        {
            (null, _) => ("LevelUp.Card", record.TitleTerm),
            (_, 1) => ("LevelUp.Hero", hero.NameKey),
            _ => ("LevelUp.HeroSkill", record.TitleTerm),
        };
    }

    public void Reveal()
    {
        Face.SetActive(true);
        AudioLocator.GetAudio().PlaySound(SoundId.EquipSkill);
    }
}
