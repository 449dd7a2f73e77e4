namespace Marchwyn.ActiveSkills;

/// <summary>Sizes the effect of a split's shock wave for its swarm.</summary>
public sealed class ActiveSkillSplitShockWaveFx : Component
{
    public ParticleSystem ParticleSystem { get; set; }

    /// <summary>The front that rolls over the stunned area; authored for a reach of 1.</summary>
    public SceneObject Wave { get; set; }

    /// <param name="colliderScale">The shock wave's reach, in swarm radii.</param>
    public void Init(float swarmRadius, float colliderScale)
    {
        var particles = ParticleSystem;
        particles.Stop();
        float seconds = Helpers.FXLinear(colliderScale, 3, 8, 0.2f, 0.47f, false);
        particles.Seconds = seconds;
        particles.Life = new FloatRange(seconds, seconds);
        particles.Radius = new FloatRange(swarmRadius, swarmRadius);
        particles.Burst = (int)Helpers.FXLinear(swarmRadius, 3, 30, 20, 80, false);
        Wave.LocalScale = new Vector3(swarmRadius * colliderScale);
        particles.Play();
    }
}
