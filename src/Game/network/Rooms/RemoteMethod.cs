namespace Marchwyn.Network;

using System.Reflection;
using Marchwyn.Rooms.Client;

/// <summary>A method that other clients may call, with everything that a call needs worked out beforehand.</summary>
internal sealed class RemoteMethod
{
    private readonly MethodInvoker invoker;
    private readonly Type[] parameters;
    private readonly bool wantsInfo;

    public RemoteMethod(MethodInfo method, Sender from)
    {
        From = from;
        invoker = MethodInvoker.Create(method);
        var types = method.GetParameters().Select(parameter => parameter.ParameterType).ToArray();
        wantsInfo = types.LastOrDefault() == typeof(MessageInfo);
        parameters = wantsInfo ? types[..^1] : types;
    }

    public Sender From { get; }

    /// <summary>The arguments have exactly the types of the parameters. Numbers for enumerations must be among their values.</summary>
    public bool Takes(object?[] arguments)
    {
        if (arguments.Length != parameters.Length)
            return false;
        for (int i = 0; i < parameters.Length; i++)
        {
            var (wanted, argument) = (parameters[i], arguments[i]);
            bool fits =
                argument is null ? !wanted.IsValueType
                : wanted.IsEnum
                    ? Enum.GetUnderlyingType(wanted) == argument.GetType() && Enum.IsDefined(wanted, argument)
                : wanted == argument.GetType();
            if (!fits)
                return false;
        }
        return true;
    }

    public void Call(object target, object?[] arguments, in MessageInfo info)
    {
        if (wantsInfo)
        {
            invoker.Invoke(target, new Span<object?>([.. arguments, info]));
            return;
        }
        invoker.Invoke(target, new Span<object?>(arguments));
    }
}
