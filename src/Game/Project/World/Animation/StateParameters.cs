/*
 * State behaviours that write animator parameters or raise an event when a state is entered or
 * left. Most write an authored value or a random one. OnStateUpdateCopyMinimunValue instead
 * gathers a value over the whole state and writes it on exit. ForwardEventAtStateEnter reaches out
 * of the animator through an EventForwarder on the same entity.
 */
namespace Vorn.Project;

public sealed class OnStateEnterSetFloat : StateBehaviour
{
    /// <summary>
    /// A whole number, though the parameter it is written to is a float.
    /// </summary>
    [Authored] private int _value;
    [Authored] private string _parameter = "";

    public override void OnEnter(Animator animator, float speed) => animator.SetFloat(_parameter, _value);
}

public sealed class OnStateExitSetFloat : StateBehaviour
{
    [Authored] private int _value;
    [Authored] private string _parameter = "";

    public override void OnExit(Animator animator, float speed) => animator.SetFloat(_parameter, _value);
}

public sealed class OnStateEnterSetBool : StateBehaviour
{
    [Authored] private string _parameterName = "";
    [Authored] private bool _newState;

    public override void OnEnter(Animator animator, float speed) => animator.SetBool(_parameterName, _newState);
}

public sealed class OnStateEnterSetRandomFloat : StateBehaviour
{
    [Authored] private string _parameter = "";
    [Authored] private float _min;
    [Authored] private float _max = 1;

    public override void OnEnter(Animator animator, float speed) => animator.SetFloat(_parameter, RandomUtilities.Range(_min, _max));
}

/// <summary>Remembers how far a value fell below 0 while the state lasted.</summary>
public sealed class OnStateUpdateCopyMinimunValue : StateBehaviour
{
    [Authored] private string _sourceParameter = "";
    [Authored] private string _destParameter = "";

    private float _min;

    /// <summary>
    /// Starts from 0, so values of 2, -3 and -1 leave -3, and a value that stays positive leaves 0.
    /// </summary>
    public override void OnUpdate(Animator animator, float speed) => _min = MathF.Min(_min, animator.GetFloat(_sourceParameter));

    public override void OnExit(Animator animator, float speed)
    {
        animator.SetFloat(_destParameter, _min);
        // Cleared after writing, so that the next stay in the state doesn't inherit this minimum.
        _min = 0;
    }
}

/// <summary>Lets a state do what is wired to the <see cref="EventForwarder"/> beside its animator.</summary>
public sealed class ForwardEventAtStateEnter : StateBehaviour
{
    /// <summary>
    /// Without an EventForwarder there, entering the state does nothing.
    /// </summary>
    public override void OnEnter(Animator animator, float speed) => animator.Get<EventForwarder>()?.ForwardEvent();
}

public sealed class EventForwarder : Component
{
    [Authored] private Hook _event = new();

    public void ForwardEvent() => _event.Raise();
}
