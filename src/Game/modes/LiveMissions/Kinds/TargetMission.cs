/*
 * Ties a subclass's event handlers to the mission's life. The handlers hooked up in Subscribe pass
 * points to Score, which adds them and has Evaluate finish the mission.
 */
namespace Marchwyn.LiveMission;

/// <summary>A race: the first army to reach the target score wins, and nobody when the time runs out.</summary>
public abstract class TargetMission : LiveMission
{
    public override void StartLiveMission(bool setEndTime)
    {
        Subscribe();
        base.StartLiveMission(setEndTime);
    }

    public override void FinishMission(int winnerID)
    {
        Unsubscribe();
        base.FinishMission(winnerID);
    }

    public override void Destroy()
    {
        Unsubscribe();
        base.Destroy();
    }

    public override string GetProgressText() =>
        $"{LiveMissionScore.GetCurrentScore().GetValueOrDefault(LocalActor)}/{LiveMissionData.TargetValue}";

    public override void Evaluate()
    {
        foreach (int id in LiveMissionScore.GetIds())
        {
            // With a target of 10, 9 goes on and 10 wins; of several, the first id listed.
            if (LiveMissionScore.GetCurrentScore()[id] < LiveMissionData.TargetValue)
                continue;
            FinishMission(id);
            return;
        }
    }

    protected abstract void Subscribe();

    /// <summary>
    /// Runs at the finish and again in Destroy, so a second call must do no harm.
    /// </summary>
    protected abstract void Unsubscribe();

    protected void Score(int armyId, int points)
    {
        LiveMissionScore.AddScore(armyId, points);
        Evaluate();
    }
}
