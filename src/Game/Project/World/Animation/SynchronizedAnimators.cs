namespace Vorn.Project;

/// <summary>Lets several animators of one figure hear the same; what is asked is answered by the first.</summary>
public sealed class SynchronizedAnimators(Animator[] animators)
{
    public Animator[] Animators { get; } = animators;

    public void SetTrigger(string name)
    {
        foreach (var animator in Animators)
            animator.SetTrigger(name);
    }

    public void SetFloat(string name, float value)
    {
        foreach (var animator in Animators)
            animator.SetFloat(name, value);
    }

    public void SetBool(string name, bool value)
    {
        foreach (var animator in Animators)
            animator.SetBool(name, value);
    }

    public float GetFloat(string name) => Animators[0].GetFloat(name);
    public bool GetStateIsName(string name) => Animators[0].CurrentStateIs(name);
    public bool GetStateIsTag(string tag) => Animators[0].CurrentStateHasTag(tag);
}
