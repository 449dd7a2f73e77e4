namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmSpawnController
{
    private const int FreeSoldiers = 30;
    private const int RimInTutorial = 40;
    private const int Rim = 30;

    /// <summary>Scatters free soldiers for the first match: in every run of an arena at the same places.</summary>
    public void SpawnTutorialBoids() => StartRoutine(SpawnTutorialFreeBoids());

    private static IEnumerator<Wait> SpawnTutorialFreeBoids()
    {
        int rim = TutorialController.Instance.IsInTutorial ? RimInTutorial : Rim;
        var field = EnvironmentController.Instance.GetEnvironmentDimension() - new Vector2(rim);
        var rnd = new Random(1);
        yield return Wait.NextFrame;

        // both along the same range: the width to one side and the depth to the other
        int from = -((int)field.X / 2),
            to = (int)field.Y / 2;
        for (int i = 0; i < FreeSoldiers; i++)
        {
            int x = rnd.Next(from, to);
            UnitCreator.Instance.CreateFreeBoid(new Vector3(x, 0, rnd.Next(from, to)));
            yield return Wait.NextFrame;
        }
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        if (dialogIndex is 356 or 357)
            spawnNewSwarms = false;
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == 3592)
            spawnNewSwarms = true;
    }
}
