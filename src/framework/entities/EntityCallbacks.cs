namespace Loomwork;

// A reader gets copies. A writer gets the components as stored: what it writes counts at once.
public delegate void StateReader<S>(S state);
public delegate void StateReader<S1, S2>(S1 state1, S2 state2);
public delegate void StateReader<S1, S2, S3>(S1 state1, S2 state2, S3 state3);
public delegate void StateReader<S1, S2, S3, S4>(S1 state1, S2 state2, S3 state3, S4 state4);

public delegate void StateWriter<S>(ref S state);
public delegate void StateWriter<S1, S2>(ref S1 state1, ref S2 state2);
public delegate void StateWriter<S1, S2, S3>(ref S1 state1, ref S2 state2, ref S3 state3);
public delegate void StateWriter<S1, S2, S3, S4>(ref S1 state1, ref S2 state2, ref S3 state3, ref S4 state4);

public delegate void EntityReader(ReadOnlyEntity entity);
public delegate void EntityReader<S>(ReadOnlyEntity entity, S state);
public delegate void EntityReader<S1, S2>(ReadOnlyEntity entity, S1 state1, S2 state2);
public delegate void EntityReader<S1, S2, S3>(ReadOnlyEntity entity, S1 state1, S2 state2, S3 state3);
public delegate void EntityReader<S1, S2, S3, S4>(ReadOnlyEntity entity, S1 state1, S2 state2, S3 state3, S4 state4);

public delegate void EntityWriter(Entity entity);
public delegate void EntityWriter<S>(Entity entity, ref S state);
public delegate void EntityWriter<S1, S2>(Entity entity, ref S1 state1, ref S2 state2);
public delegate void EntityWriter<S1, S2, S3>(Entity entity, ref S1 state1, ref S2 state2, ref S3 state3);
public delegate void EntityWriter<S1, S2, S3, S4>(
    Entity entity, ref S1 state1, ref S2 state2, ref S3 state3, ref S4 state4);
