"""Somebody else's Socket.IO, for the tests of ours.

    peer.py serve PORT [CERTIFICATE KEY]    prints its port, and serves until it is killed
    peer.py ask PORT                        is a client of the back end's "parrot", and prints what that answers
"""
import asyncio
import socket
import ssl
import sys

import socketio
from aiohttp import ClientSession, web


def serve(port, certificate=None, key=None):
    server = socketio.AsyncServer(ping_interval=0.2, ping_timeout=5)
    application = web.Application()
    server.attach(application, socketio_path="socket")

    @server.event
    async def connect(sid, _):
        await server.emit("requestInfo", {"cid": sid}, to=sid)

    @server.event
    async def enter(sid, room):
        server.enter_room(sid, room)
        return "entered", room

    @server.event
    async def say(_, room, text, attachment):
        await server.emit("said", (text, attachment[::-1]), room=room)

    @server.event
    async def flood(sid, size):
        await server.emit("again", "x" * size, to=sid)

    @server.event
    async def dismiss(sid):
        await server.disconnect(sid)  # and leaves the line open

    listener = socket.create_server(("127.0.0.1", int(port)))
    tls = None
    if certificate:
        tls = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        tls.load_cert_chain(certificate, key)
    print(listener.getsockname()[1], flush=True)
    web.run_app(application, sock=listener, ssl_context=tls, print=None)


async def ask(port):
    session = ClientSession(headers={"Host": "parrot.backend.test"})
    client = socketio.AsyncClient(http_session=session)
    answer = asyncio.get_running_loop().create_future()
    client.on("again", answer.set_result)
    await client.connect(f"http://127.0.0.1:{port}", socketio_path="socket", wait_timeout=20)
    await client.emit("say", "안녕")
    print(await asyncio.wait_for(answer, 20), flush=True)
    await client.disconnect()
    await session.close()


if sys.argv[1] == "serve":
    serve(*sys.argv[2:])
else:
    asyncio.run(ask(sys.argv[2]))
